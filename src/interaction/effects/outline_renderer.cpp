/*
 * Fades the glow by animating `Intensity` between 0 and the shown strength, with one sequence for
 * both directions.
 */
#include "interaction/effects/outline_renderer.h"

#include "engine/motion/motion.h"

void OutlineRenderer::Describe(Fields<OutlineRenderer>& f) {
    f.Base<OutlinePass>();
    f("shownIntensity", &OutlineRenderer::_intensity);
    f("fadeTime", &OutlineRenderer::_sequenceTime);
}

void OutlineRenderer::Show(Sequence::Callback callback) {
    Fade(0, _intensity, std::move(callback));
}
void OutlineRenderer::Hide(Sequence::Callback callback) {
    Fade(_intensity, 0, std::move(callback));
}

void OutlineRenderer::Fade(float from, float to, Sequence::Callback callback) {
    // Ends the previous fade, and so runs its callback, before the new one begins.
    _sequence.Kill();
    // The fade starts from its full beginning value, wherever the last one stopped.
    Intensity = from;
    _sequence = Motion::Play(Change<&OutlineRenderer::Intensity>(*this, to, _sequenceTime));
    if (callback) _sequence.OnEnd(std::move(callback));
}
