#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/rect_transform.h"

/// A progress bar whose fill keeps its size and pattern: a mask shows a part of it.
class MaskedProgressBar : public Component {
public:
    float CurrentProgressState = 0;  // from 0, empty, to 1, full

    void SetProgressState(float progressState);
    /// Slides the bar from one filling to another, each from 0 to 1. To go on from what the bar shows now, begin with
    /// `CurrentProgressState`.
    Sequence SetProgressStateSequence(float progressStateFrom, float progressStateTo, float time);

    static void Describe(Fields<MaskedProgressBar>& f) {
        f("mask", &MaskedProgressBar::_maskRectTransform);
        f("fill", &MaskedProgressBar::_fillRectTransform);
    }

private:
    Ref<RectTransform> _maskRectTransform, _fillRectTransform;
};
