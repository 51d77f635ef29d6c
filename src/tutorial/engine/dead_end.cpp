#include "tutorial/engine/dead_end.h"

#include <algorithm>
#include <utility>

#include "engine/input/input.h"
#include "interaction/raycast_system.h"
#include "placement/pick_up_manager.h"
#include "tutorial/engine/tutorial_steps.h"
#include "tutorial/engine/window_guard.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/windows/tutorial_message_window.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/guidance/world_raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "units/unit_base.h"

namespace {

/// True while a window that belongs to no step of the tutorial waits for the player, or any window still loads its art.
bool DoesWindowComeFirst() {
    return std::ranges::any_of(WindowManager::OpenedWindows(), [](const auto& request) {
        const IWindow* window = request->Window.Get();
        return window && (!window->ActiveSelf() || window->TutorialRole() == TutorialRole::Stranger);
    });
}

bool CanGoOn() {
    const bool isTouching = !Input::Get().Touches().empty();  // for example while dragging a recipe
    if (isTouching || DoesWindowComeFirst() || TutorialMessageWindow::IsAwaitingTap()) return true;
    if (const RaycastBlocker& blocker = UISystem::UiRaycastBlocker(); blocker.IsActive())
        return blocker.CanTargetBeTapped();
    if (const UiDragBlocker* blocker = UISystem::UiDragBlocker(); blocker && blocker->IsActive())
        return blocker->CanTargetBeDragged();
    if (WorldRaycastBlocker::IsActive())
        return WorldRaycastBlocker::HasTarget() && !RaycastSystem::Instance().IsLocked();
    return UISystem::Canvas().CanvasGroup().BlocksPointers;
}

int TimesObeyed() {
    const UiDragBlocker* drags = UISystem::UiDragBlocker();
    return UISystem::UiRaycastBlocker().ObeyedTaps() + WorldRaycastBlocker::ObeyedTaps() +
           (drags ? drags->ObeyedDrags() : 0);
}

/// Notices when the player does what a tutorial's step asks for again and again, but in vain, as when they cannot pay.
class Vain {
public:
    bool IsEnough(int state) {
        constexpr int MostTries = 8;
        if (std::exchange(_state, state) != state || TutorialMessageWindow::IsAwaitingTap()) _before = TimesObeyed();
        return TimesObeyed() - _before >= MostTries;
    }

private:
    int _state = 0, _before = TimesObeyed();
};

}  // namespace

Routine DeadEnd::WatchFor(Ref<ITutorialTimeline> timeline) {
    constexpr int PatienceInSeconds = 5;  // the camera's flights and flying rewards take less
    Vain efforts;
    for (int stuck = 0; stuck < PatienceInSeconds; stuck = CanGoOn() ? 0 : stuck + 1) {
        co_await Seconds(1);
        if (!timeline || TutorialManager::Timeline() != timeline.Get()) co_return;
        if (efforts.IsEnough(timeline->StateIndex())) break;
        if (const UnitBase* carried = PickUpManager::ActiveUnitBase(); carried && PickUpManager::IsPlacing())
            TutorialSteps::BringIntoSight(carried->GetObject().WorldPosition());
    }
    Log::Warning("the tutorial {} gives up at its step {}", timeline->GetName(), timeline->StateIndex());
    WindowGuard::CloseStepWindows();
    TutorialSteps::ClearMessage();
    timeline->Complete();
}
