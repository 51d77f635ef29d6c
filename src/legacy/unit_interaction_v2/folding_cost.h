#pragma once
#include "ui/framework/fields/field_panels.h"

/// The cost of an upgrade or a recipe is shown until that has begun.
void ShowCost(IconFieldPanel& panel, bool hasBegun);

struct CostFolding {
    float FadeTime, FoldTime, FoldDelay = 0;
};
/// It begins now: the cost fades, and what stands below it moves up.
Sequence FoldCost(IconFieldPanel& panel, const CostFolding& folding);
