#pragma once
#include "engine/motion/sequence.h"
#include "engine/render/effects.h"

/// Darkens the edges of the view of the city while a building's window is open: `InteractionSystem::Vignette()`.
class Vignette : public VignettePass {
public:
    /// Waits `interval` seconds, then fades the strength to `endValue`; 0 hides the vignette, and brings the interface
    /// back at once. Another fade ends this one without its callback.
    void Fade(float endValue, float duration, float interval, Sequence::Callback callback = {});

private:
    Sequence _sequence;
};
