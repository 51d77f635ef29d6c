#pragma once
#include "foundation/scene/singletons.h"

/// What edit mode and the placement know of each other, since they take turns on the screen.
class TransformModeService : public MonoSingleton<TransformModeService> {
public:
    bool IsPickUpPanelActive = false;  // edit mode is open: a tap picks a building, and a long press none
    bool IsUnitPicked = false;         // the building that is being placed was picked there
    bool NeedBackToWindow = false;     // edit mode opens again after the placement
};
