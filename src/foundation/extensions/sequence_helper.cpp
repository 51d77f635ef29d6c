/*
 * Builds scale and turn animations from steps that run one after another, ending the sequence they
 * replace first, so that two never pull at the same element.
 */
#include "foundation/extensions/sequence_helper.h"

#include "engine/core/random.h"

namespace SequenceHelper {

void HighlightCallback(Sequence& sequence, TweenObject component, float delay, float scale) {
    sequence.Kill();
    sequence = Sequence()
                   .Append(ScaleTo(component, 0.9f * scale, 0.4f))
                   .Append(ScaleTo(component, scale, 0.6f))
                   .Ease(Ease::InOutFlash)
                   .Delay(delay)
                   // Sets the right size at the end: the flash ends at the size where it began, which may be halfway
                   // through an earlier flash.
                   .OnComplete([object = Ref<Object>(component.Get()), scale] {
                       // The element may be destroyed before the flash ends, so the callback holds
                       // a `Ref` and checks it.
                       if (object) object->SetScale(scale);
                   });
}

Sequence TurnAround(TweenObject component) {
    // With 200 there and 190 back, a round turns by 200, then by -390, and so ends 190 degrees
    // behind its start.
    const float there = Random::Get().Float(180, 225), back = Random::Get().Float(180, 225);
    return Sequence()
        .Append(RotateBy(component, there, 20))
        .Append(RotateBy(component, -there - back, 20))
        .Loop(Repeat::Onwards);
}

// Both steps aim at fixed sizes, so a punch that cuts off an earlier one still ends at scale 1.
Sequence ScalePunch(Sequence sequence, TweenObject label, TweenObject crucial) {
    sequence.Kill();
    return Sequence()
        .Append(ScaleTo(label, 1.1f, 0.13f))
        .Join(ScaleTo(crucial, 1.3f, 0.13f))
        .Append(ScaleTo(label, 1, 0.13f))
        .Join(ScaleTo(crucial, 1, 0.13f));
}

Sequence ScalePunch(Sequence sequence, TweenObject crucial) {
    sequence.Kill();
    return Sequence().Append(ScaleTo(crucial, 1.3f, 0.13f)).Append(ScaleTo(crucial, 1, 0.13f));
}

}  // namespace SequenceHelper
