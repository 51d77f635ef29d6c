#pragma once
#include "engine/motion/sequence.h"

class Object;

/// The column that tells what an upgrade or a recipe takes. It is shown until that has begun.
void ShowCost(Object& column, bool isShown);

struct CostFolding {
    float FadeTime, FoldTime, FoldDelay = 0;
};
/// It begins now: the column fades, and what stands below it moves up over it.
Sequence FoldCost(Object& column, const CostFolding& folding);
