#pragma once
#include <functional>

#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

/// Shows the steps of the port's tutorial on the port's panels.
namespace PortGuidance {

/// Makes the finger tap on `target`, and lets the player touch nothing else. The player's tap runs `action`, or without
/// one has its usual effect; then the tutorial goes on.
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
