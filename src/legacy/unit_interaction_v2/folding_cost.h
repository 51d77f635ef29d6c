#pragma once
#include "engine/motion/sequence.h"

class Object;

/// Shows or hides the cost of an upgrade or a recipe, which is seen until the work begins.
void ShowCost(Object& column, bool isShown);

struct CostFolding {
    float FadeTime, FoldTime, FoldDelay = 0;
};
/// Hides the cost when the work begins: the column fades, and what stands below it moves up over it.
Sequence FoldCost(Object& column, const CostFolding& folding);
