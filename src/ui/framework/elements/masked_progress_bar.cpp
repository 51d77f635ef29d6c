/*
 * Fills the bar by widening its mask; a slide sets both its ends through `SetProgressState`.
 */
#include "ui/framework/elements/masked_progress_bar.h"

#include "engine/motion/tween.h"

void MaskedProgressBar::SetProgressState(float progressState) {
    _maskRectTransform->SetWidth(_fillRectTransform->Size().x * progressState);
    CurrentProgressState = progressState;
}

Sequence MaskedProgressBar::SetProgressStateSequence(float progressStateFrom, float progressStateTo, float time) {
    // Turns a width into a size delta, which differs under stretched anchors: with a delta of -20
    // at width 100, width 50 becomes -70.
    const float edges = _maskRectTransform->SizeDelta().x - _maskRectTransform->Size().x;
    return Sequence()
        .Call([this, progressStateFrom] { SetProgressState(progressStateFrom); })
        .Append(SizeTo(_maskRectTransform, OnlyX(_fillRectTransform->Size().x * progressStateTo + edges), time))
        .Call([this, progressStateTo] { SetProgressState(progressStateTo); })
        .EndWith(*this);
}
