#pragma once

/// Registers the travel map with its window, and the commands with which test scripts use them:
///
///     do open-map [WORLD]                 # at any level; then: tap tileReraDed ; tap TransitionMapWindow/go
///     do map-step 2                       # shows the map as at this step of its tutorial
void StartTravelMap();
