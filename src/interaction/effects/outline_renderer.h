#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/render/effects.h"

class OutlineIlluminationComponent;

/// The glow round everything on the layer "Highlight": `InteractionSystem::OutlineRenderer()`. Buildings get the glow
/// through their `OutlineIlluminationComponent`, which moves them onto that layer.
class OutlineRenderer : public OutlinePass {
public:
    /// The objects that glow now. All share one glow, so it only fades when the last of them stops.
    std::vector<Ref<OutlineIlluminationComponent>> Lit;

    /// Fades the glow in. The callback runs when the fade has ended or another fade takes its place, so that callers
    /// who have hidden something for the glow can rely on it to clean up.
    void Show(Sequence::Callback callback = {});
    void Hide(Sequence::Callback callback = {});

    static void Describe(Fields<OutlineRenderer>& f);

private:
    void Fade(float from, float to, Sequence::Callback callback);

    float _intensity = 1.5f, _sequenceTime = 0.3f;
    Sequence _sequence;
};
