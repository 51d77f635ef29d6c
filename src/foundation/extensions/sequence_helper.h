#pragma once
#include "engine/motion/sequence.h"
#include "engine/motion/tween.h"

/// Motions by which the interface says "look here". Each ends the sequence that it is given and puts its own in place.
namespace SequenceHelper {

/// Draws back and comes forward again, from the size that the element has by now.
void HighlightCallback(Sequence& sequence, TweenObject component, float delay = 0, float scale = 1);
/// Sways slowly to and fro without end.
Sequence TurnAround(TweenObject component);
/// A number has changed: the icon jumps, and the label with it.
Sequence ScalePunch(Sequence sequence, TweenObject label, TweenObject crucial);
Sequence ScalePunch(Sequence sequence, TweenObject crucial);

/// Dims an image and lights it up again, without end.
template <class Image>
Sequence CyclicGlow(const Image& image) {
    return Sequence().Append(FadeTo(image, 0.6f, 1.6f)).Append(FadeTo(image, 1, 0.8f)).Loop();
}

}  // namespace SequenceHelper
