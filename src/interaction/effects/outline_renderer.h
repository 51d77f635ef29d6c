#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/render/effects.h"

class OutlineIlluminationComponent;

/// The glow round everything on the layer "Highlight", onto which `OutlineIlluminationComponent` moves buildings:
/// `InteractionSystem::OutlineRenderer()`.
class OutlineRenderer : public OutlinePass {
public:
    /// The objects that glow now. They share one glow, which fades when the last of them stops.
    std::vector<Ref<OutlineIlluminationComponent>> Lit;

    /// Fades the glow in. The callback runs at the end, even if another fade cuts this one short: callers rely on it to
    /// clean up.
    void Show(Sequence::Callback callback = {});
    void Hide(Sequence::Callback callback = {});

    static void Describe(Fields<OutlineRenderer>& f);

private:
    void Fade(float from, float to, Sequence::Callback callback);

    float _intensity = 1.5f, _sequenceTime = 0.3f;
    Sequence _sequence;
};
