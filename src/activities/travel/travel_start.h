#pragma once

/// Registers the travel map with its window, and the commands with which test scripts use them:
///
///     do open-map [WORLD]                 # at any level; then: tap tileReraDed ; tap TransitionMapWindow/go
///     do map-step 2                       # as the map's tutorial does
void StartTravelMap();
