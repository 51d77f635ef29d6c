#pragma once
#include "engine/motion/sequence.h"

class Object;

/// Shows or hides the column that tells what an upgrade or a recipe costs. It is shown until the work has begun.
void ShowCost(Object& column, bool isShown);

struct CostFolding {
    float FadeTime, FoldTime, FoldDelay = 0;
};
/// Hides the column with the cost when the work begins: the column fades, and what stands below it moves up over it.
Sequence FoldCost(Object& column, const CostFolding& folding);
