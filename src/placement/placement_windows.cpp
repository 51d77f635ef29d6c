/*
 * Turns the events of a placement into calls on windows and on the panel over the unit. `Follow`
 * derives the windows from the current `Rearranging` stage, so the stage must be set before the
 * call, as `PickUpManager::PickUnit` does with `BeginPlacement`. Nothing here keeps state of its
 * own. Questions and stock fill a `Params` struct first and then move it into the window that they
 * open.
 */
#include "placement/placement_windows.h"

#include <utility>

#include "interaction/rearranging.h"
#include "ui/build/placement/pick_up_window.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/framework/dialog/confirmation_removing_unit_on_map_window.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/dismiss_window.h"
#include "ui/main/collect/collection_confirmation_panel.h"
#include "ui/progression/quests/reward/quest_reward_window.h"

void PlacementWindows::Follow() {
    switch (Rearranging::Current()) {
        // Edit mode's window makes way for the placement's window, which both placement stages
        // share.
        case Rearranging::Stage::PlacementFromEditMode:
            DismissWindow<TransformModeWindow>();
            [[fallthrough]];
        case Rearranging::Stage::Placement:
            return WindowManager::AddUnique<PickUpWindow>(WindowPriority::High);
        case Rearranging::Stage::EditMode:
            // Opens edit mode before the placement closes, or the city's own buttons would appear for a moment.
            WindowManager::AddUnique<TransformModeWindow>(WindowPriority::High);
            return DismissWindow<PickUpWindow>();
        // Edit mode's window is left alone here; `LeaveEditMode` is what closes it.
        case Rearranging::Stage::None:
            return DismissWindow<PickUpWindow>();
    }
}

void PlacementWindows::LeaveEditMode() {
    // The window may still wait in the queue or be open already, so both cases are handled;
    // without an open one, the null test skips `Leave`.
    WindowManager::RemoveWindowFromQueue(TypeOfComponent<TransformModeWindow>());
    if (auto* editMode = WindowManager::Get<TransformModeWindow>()) editMode->Leave();
}

bool PlacementWindows::PressCross() {
    // This test comes first because the result of `Get` is used below without a null check.
    if (!WindowManager::IsWindowOpen<PickUpWindow>()) return false;
    WindowManager::Get<PickUpWindow>()->OnClose();
    return true;
}

// ---- over the unit

void PlacementWindows::ShowRing(const UnitBase& unit) {
    UISystem::PlacementModePanel()->StartFilled(unit);
}
// Also runs after presses that never showed a ring, and does nothing when there is no panel.
void PlacementWindows::HideRing() {
    if (auto* panel = UISystem::PlacementModePanel()) panel->FinishFilled();
}
void PlacementWindows::ShowButtons(const UnitBase& unit, UnitCreationType type) {
    UISystem::PlacementModePanel()->SetActiveConfirmCancelButtons(&unit, type);
}
void PlacementWindows::HideButtons() {
    UISystem::PlacementModePanel()->HideButtons();
}
void PlacementWindows::RemoveButtons() {
    UISystem::PlacementModePanel()->CleanUp();
}
void PlacementWindows::HideConfirmationUnlessFor(const UnitBase* unit) {
    UISystem::CollectionConfirmationPanel()->HideUnlessFor(unit);
}

// ---- questions and answers

void PlacementWindows::OfferClearing() {
    // Does nothing unless the placement's window is open, as the cleaning panel is shown by that
    // window.
    if (WindowManager::IsWindowOpen<PickUpWindow>()) WindowManager::Get<PickUpWindow>()->ShowCleaningPanel();
}

// Does not wait for the answer: `onConfirm` is handed to the window, so what it captures must live
// until the player decides.
void PlacementWindows::AskToRemove(std::function<void()> onConfirm) {
    ConfirmationRemovingUnitOnMapWindow::Params question;
    question.OnConfirm = std::move(onConfirm);
    WindowManager::AddUnique<ConfirmationRemovingUnitOnMapWindow>(WindowPriority::OverOtherWindows,
                                                                  std::move(question));
}

/// Closes the purchase window, too, which would otherwise sell materials that are no longer needed.
void PlacementWindows::DropQuestions() {
    DismissWindow<ConfirmationRemovingUnitOnMapWindow>();
    DismissWindow<PurchasingWindow>();
}

void PlacementWindows::OpenStock(int sid) {
    StockV3Window::Params params;
    params.SearchId = sid;
    WindowManager::AddUnique<StockV3Window>(WindowPriority::High, std::move(params));
}

void PlacementWindows::OpenFullStock() {
    StockV3Window::Params params;
    params.Section = StockSection::UnitLimited;
    params.IsNeedHighlightPurchaseLockedCellForUnit = true;
    WindowManager::AddUnique<StockV3Window>(WindowPriority::OverOtherWindows, std::move(params));
}

void PlacementWindows::CloseStock() {
    DismissWindow<StockV3Window>();
}

bool PlacementWindows::IsRewardWaiting() {
    return WindowManager::IsWindowInQueue<QuestRewardWindow>();
}
