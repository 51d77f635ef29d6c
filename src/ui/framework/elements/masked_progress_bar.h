#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/rect_transform.h"

/// A bar whose fill keeps its size and pattern: a mask over it shows a part.
class MaskedProgressBar : public Component {
public:
    float CurrentProgressState = 0;  // 0 to 1

    void SetProgressState(float progressState);
    /// Begin with `CurrentProgressState` to go on smoothly.
    Sequence SetProgressStateSequence(float progressStateFrom, float progressStateTo, float time);

    static void Describe(Fields<MaskedProgressBar>& f) {
        f("mask", &MaskedProgressBar::_maskRectTransform);
        f("fill", &MaskedProgressBar::_fillRectTransform);
    }

private:
    Ref<RectTransform> _maskRectTransform, _fillRectTransform;
};
