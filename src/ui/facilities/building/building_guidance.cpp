/*
 * Gives building tutorials their means of guidance: a ready-made step, a button highlight and the
 * flight of a recipe's picture to a set point.
 */
#include "ui/facilities/building/building_guidance.h"

#include "engine/motion/animator.h"
#include "engine/ui/graphic.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

BuildingTutorialParams BuildingStepForDrives(BuildingTutorialProcess process) {
    // Fields left out keep their defaults, so a `Craft` step uses card 0, shows the finger without
    // delay and, with `CraftMessageDelay` at -1, opens no message.
    return {
        .TutorialProcess = process, .IsNeedRealClick = true, .Callback = [] { UISystem::UiRaycastBlocker().Reset(); }};
}

void HighlightBuildingButton(Object& button, bool isNeedSetHelpArrow) {
    button.Get<Animator>()->SetTrigger("Highlighted");
    if (isNeedSetHelpArrow) UiArrowService::SetArrowOnTarget(UiArrow::Turn::Left, *RectTransform::Of(button));
}

void DragTutorialAnimation::Describe(Fields<DragTutorialAnimation>& f) {
    f("easeCurve", &DragTutorialAnimation::_easeCurve);
    f("duration", &DragTutorialAnimation::_duration);
    f("target", &DragTutorialAnimation::_target);
}

Sequence DragTutorialAnimation::Animation(Image& image) const {
    constexpr float Wiggle = 10;
    return TweenHelper::FlyToTarget(image.GetObject(), _target, Wiggle, _duration, _easeCurve);
}
