#pragma once

/// Registers the travel map with its window, and what drives can do there:
///
///     do open-map [WORLD]                 # at any level; then: tap tileReraDed ; tap TransitionMapWindow/go
///     do map-step 2                       # as its tutorial does
void StartTravelMap();
