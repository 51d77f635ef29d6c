#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/rect_transform.h"

/// A progress bar whose fill keeps its size and pattern: a mask over the fill shows a part of it.
class MaskedProgressBar : public Component {
public:
    float CurrentProgressState = 0;  // from 0, empty, to 1, full

    void SetProgressState(float progressState);
    /// Lets the bar slide from one state to another. Begin with `CurrentProgressState` to go on smoothly.
    Sequence SetProgressStateSequence(float progressStateFrom, float progressStateTo, float time);

    static void Describe(Fields<MaskedProgressBar>& f) {
        f("mask", &MaskedProgressBar::_maskRectTransform);
        f("fill", &MaskedProgressBar::_fillRectTransform);
    }

private:
    Ref<RectTransform> _maskRectTransform, _fillRectTransform;
};
