#pragma once
#include "engine/motion/sequence.h"
#include "engine/render/effects.h"

/// Darkens the edges of the city while a window is about one building in its middle: `InteractionSystem::Vignette()`.
class Vignette : public VignettePass {
public:
    /// Waits `interval` seconds, then fades the strength to `endValue`; 0 hides the vignette, and brings the interface
    /// back at once. Another fade in between ends this one without its callback.
    void Fade(float endValue, float duration, float interval, Sequence::Callback callback = {});

private:
    Sequence _sequence;
};
