/*
 * Runs wait, fade, callback and switching off as steps of one sequence, so that killing it drops
 * whatever has not yet run.
 */
#include "interaction/effects/vignette.h"

#include "ui/framework/ui_system.h"

void Vignette::Fade(float endValue, float duration, float interval, Sequence::Callback callback) {
    const bool isShown = endValue > 0;
    _sequence.Kill();
    if (isShown)
        SetEnabled(true);
    else
        UISystem::StateService().ResetDefault();

    _sequence =
        Sequence().Wait(interval).Append(Change<&Vignette::Power>(*this, endValue, duration).Ease(Ease::InOutCubic));
    if (callback) _sequence.Call(std::move(callback));
    // When hiding, the pass stays enabled until the strength has reached 0.
    _sequence.Call([this, isShown] { SetEnabled(isShown); }).EndWith(*this);
}
