#pragma once
#include "engine/core/geometry.h"

/// How the screen shows that materials come or go.
struct RewardVisualizationParams {
    Vec2 WorldPosition{0, 0};
    bool IsNeedSfx = true;
    bool IsNeedFlyReward = true;  // icons fly from the place to their counters, which change when they arrive
    bool IsNeedPopUp = true;      // "+50" over the place
    int Id = 0;                   // of the building that causes the change
};
