/*
 * Moves the two pointers to the chosen recipe card: one turns around its own centre, the other
 * slides up and down. Each new movement first kills the one before, so two tweens never pull at
 * the same object.
 */
#include "ui/facilities/building/craft/craft_pointers.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "engine/motion/motion.h"
#include "engine/ui/graphic.h"

void ArrowRotate::UpdateRotation(const Object& target) {
    // `std::abs` keeps the angle between -90 and 90 degrees, so the arrow never turns over to the
    // left: ways of (100, 100) and (-100, 100) both give 45.
    const Vec2 way = target.WorldPosition() - GetObject().WorldPosition();
    _turn.Kill();
    _turn = Motion::Play(
        RotateTo(this, glm::degrees(std::atan2(way.y, std::abs(way.x))), _timeToSelect).Ease(Ease::OutQuad));
}

void CraftSideBarPointer::Describe(Fields<CraftSideBarPointer>& f) {
    f("rect", &CraftSideBarPointer::_rect);
    f("arrowRect", &CraftSideBarPointer::_arrowRect);
    f("imageGlow", &CraftSideBarPointer::_imageGlow);
}

void CraftSideBarPointer::PlaceAt(float height) {
    for (const Ref<RectTransform>& rect : {_rect, _arrowRect}) rect->SetAnchoredPosition({0, height});
}

void CraftSideBarPointer::AnchorPosX(float endValue, float seconds, Ease ease) {
    _rect->GetObject().SetActive(true);
    _arrowRect->GetObject().SetActive(true);
    _sequence.Kill();
    // `endValue` is a height, despite the method's name. `Join` moves frame and arrow together.
    _sequence = Sequence()
                    .Append(MoveAnchoredTo(_rect, OnlyY(endValue), seconds).Ease(ease))
                    .Join(MoveAnchoredTo(_arrowRect, OnlyY(endValue), seconds).Ease(ease));
    ResetGlow();
}

void CraftSideBarPointer::ShowGlow() {
    _sequenceGlow.Kill();
    // One pass lasts 2.9 seconds: 0.9 waiting, 1.2 brightening, 0.8 fading.
    _sequenceGlow = Sequence()
                        .Wait(0.9f)
                        .Append(FadeTo(_imageGlow, 0.8f, 1.2f))
                        .Append(FadeTo(_imageGlow, 0, 0.8f))
                        .Ease(Ease::OutCubic);
}

void CraftSideBarPointer::CleanUp() {
    _sequence.Kill();
    for (const Ref<RectTransform>& rect : {_rect, _arrowRect}) rect->GetObject().SetActive(false);
    // Comes after the kill, or a running slide would overwrite the position.
    PlaceAt(0);
    ResetGlow();
}

void CraftSideBarPointer::ResetGlow() {
    _sequenceGlow.Kill();
    _imageGlow->SetColor({1, 1, 1, 0});
}
