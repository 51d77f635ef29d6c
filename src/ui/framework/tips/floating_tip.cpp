/*
 * Ties a shared bubble to a target it doesn't own: showing it records the target and its meaning,
 * and each late update compares both with the present and then either places the tip anew or hides
 * it.
 */
#include "ui/framework/tips/floating_tip.h"

#include <algorithm>

#include "ui/framework/ui_system.h"
#include "ui/framework/windows/purpose.h"

void FloatingTip::CleanUp() {
    _target = nullptr;
    GetObject().SetActive(false);
}

void FloatingTip::ShowAt(RectTransform& target) {
    _target = &target;
    _meaning = Purpose::Of(target.GetObject()).What;
    GetObject().SetActive(true);
    GetObject().SetLast();
    // The layout must be up to date before SetPosition, which may reckon with the tip's size.
    Area().Rebuild();
    SetPosition(target.WorldBounds());
}

void FloatingTip::OnLateUpdate() {
    if (_target && _target->GetObject().IsActive() && Purpose::Of(_target->GetObject()).What == _meaning)
        SetPosition(_target->WorldBounds());
    else
        CleanUp();
}

void FloatingTip::PlaceAt(Vec2 position) {
    constexpr float TopMargin = 31;
    const float overshoot = position.y + Area().Local().Max.y - UISystem::Canvas().RectTransform().Local().Max.y;
    // A tip that sticks out by 20 goes down by 51, which leaves 31 free above it.
    if (overshoot > 0) position.y -= overshoot + TopMargin;
    Area().SetAnchoredPosition(position);
}

void FloatingTip::PlaceBeside(const Rect& target, float lift, RectTransform& leftArrow, RectTransform& rightArrow) {
    constexpr float Gap = 40, Corner = 42;
    const bool isRight = IsRightOfCenter(target);
    const Vec2 size = Area().Size();
    const float away = Gap + size.x / 2;
    PlaceAt({isRight ? target.Min.x - away : target.Max.x + away, target.Center().y + lift});

    leftArrow.GetObject().SetActive(!isRight);
    rightArrow.GetObject().SetActive(isRight);
    RectTransform& arrow = isRight ? rightArrow : leftArrow;
    const float reach = std::max(size.y / 2 - Corner, 0.0f);
    // Read after PlaceAt, which may have lowered the tip, so the arrow still finds the target's
    // height as far as the corners allow.
    const float height = std::clamp(target.Center().y - Area().InParent().Center().y, -reach, reach);
    arrow.SetAnchoredPosition({arrow.AnchoredPosition().x, height});
}
