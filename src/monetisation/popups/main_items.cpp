/*
 * Slides a catalogue entry between its resting place at 0 and 400 units aside.
 */
#include "monetisation/popups/main_items.h"

#include "engine/motion/motion.h"

void BaseMainItem::SetMoveOut(bool value) {
    constexpr float HiddenX = 400, SlideSeconds = 0.3f;
    // Stops an unfinished slide, so that two motions do not compete for the position.
    _slide.Kill();
    _slide = Motion::Play(MoveAnchoredTo(this, OnlyX(value ? 0 : HiddenX), SlideSeconds).Ease(Ease::OutQuad));
    SetIdle(value);
}
