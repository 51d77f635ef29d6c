#pragma once
#include <functional>

#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

/// How the port's panels show a step of its tutorial.
namespace PortGuidance {

/// The finger taps on `target`, and nothing else can be touched. A tap there does `action`, or without one what it
/// always does; then the tutorial goes on.
inline void PointAt(Object& target, FingerPointer::FingerTurn turn, std::function<void()> nextStep,
                    std::function<void()> action = {}) {
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *target.Get<RectTransform>(), turn, true, 0.5f);
    const auto onTap = [action, nextStep = std::move(nextStep)] {
        if (action) action();
        if (nextStep) nextStep();
    };
    UISystem::UiRaycastBlocker().UiBlockAllExcept(!action, onTap, RaycastBlocker::BlockMode::UiMode, {&target});
}

}  // namespace PortGuidance
