#pragma once
#include "engine/motion/sequence.h"
#include "engine/motion/tween.h"

/// Animations that draw the player's eye to a part of the interface. A sequence passed to one of them ends, and the new
/// one takes its place.
namespace SequenceHelper {

/// Makes an element shrink a little and grow back, starting from its current size.
void HighlightCallback(Sequence& sequence, TweenObject component, float delay = 0, float scale = 1);
/// Turns an element slowly to and fro without end.
Sequence TurnAround(TweenObject component);
/// Makes an icon (`crucial`) and its label jump because their number has changed.
Sequence ScalePunch(Sequence sequence, TweenObject label, TweenObject crucial);
Sequence ScalePunch(Sequence sequence, TweenObject crucial);

/// Dims an image and lights it up again, without end.
template <class Image>
Sequence CyclicGlow(const Image& image) {
    return Sequence().Append(FadeTo(image, 0.6f, 1.6f)).Append(FadeTo(image, 1, 0.8f)).Loop();
}

}  // namespace SequenceHelper
