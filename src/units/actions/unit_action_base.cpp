/*
 * Turns a tap into a step of the unit's process according to its stored state: idle units open
 * their window, running ones do so too or finish at once near the deadline, and ready ones are
 * collected. SetActionState keeps bubble and timer in step with the state. Restore resumes the
 * activities and then redraws from the resulting state.
 */
#include "units/actions/unit_action_base.h"

#include "foundation/lookups/texts.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/unit_timer_component.h"
#include "units/unit_base.h"
#include "units/workers/workers_job.h"

namespace {

void TapWhileRunning(UnitBase& unit, IActivity* activity, std::int64_t deadline) {
    constexpr int LastSeconds = 2;  // too short a time to open a window
    // With 2 seconds left or fewer, an overdue process included, the tap completes it; with 3 the
    // window opens.
    if (activity && UnixTime::GetRemainingTimeProcess(deadline) <= LastSeconds)
        activity->ImmediatelyCompleteProcess();
    else
        WindowManagerHelper::OpenUnitInteraction(unit);
}

void TapWhenReady(IActivity* activity) {
    if (activity) activity->GiveReady();
}

}  // namespace

UnitActionBase::UnitActionBase(UnitBase& unit) : _unit(unit) {}
// Defined here because the header just declares WorkersJob, and the unique_ptr needs the full type
// to delete it.
UnitActionBase::~UnitActionBase() = default;

ActionState UnitActionBase::ActionState() const {
    return _unit.UnitData.ActionState();
}

void UnitActionBase::SetActionState(::ActionState state) {
    // Stored first, since the bubble's refresh gets no state passed and must look it up.
    _unit.UnitData.SetActionState(state);
    if (_unit.NotificationComponent) _unit.NotificationComponent->RefreshState();
    if (_unit.TimerComponent) _unit.TimerComponent->RefreshState(state);
}

bool UnitActionBase::IsClickable() const {
    const UnitAdminItem& kind = _unit.UnitAdminData->AdminData;
    if (!kind.Config.IsBlocked) return true;
    WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale(kind.BlockedText), {});
    return false;
}

void UnitActionBase::Restore() {
    if (_unit.UpgradeActivity) _unit.UpgradeActivity->Restore();
    if (_unit.CraftingActivity) _unit.CraftingActivity->Restore();
    // Passes on the state that the activities may just have changed, so that bubble and timer are
    // refreshed even if it is the same.
    SetActionState(ActionState());
    _unit.SetAnimation();
}

void UnitActionBase::Click() {
    if (!IsClickable()) return;
    switch (ActionState()) {
        case ::ActionState::SimpleStage:
            return WindowManagerHelper::OpenUnitInteraction(_unit);
        case ::ActionState::Upgrade:
            return TapWhileRunning(_unit, _unit.UpgradeActivity.get(), _unit.UnitData.UpgradeTime());
        case ::ActionState::ReadyUpgrade:
            return TapWhenReady(_unit.UpgradeActivity.get());
        case ::ActionState::Crafting:
            return TapWhileRunning(_unit, _unit.CraftingActivity.get(), _unit.UnitData.CraftingTime());
        case ::ActionState::ReadyCraft:
            return TapWhenReady(_unit.CraftingActivity.get());
    }
}
