/*
 * Defines the main tutorial as a chain of eight chapters and hands the game over to normal play in
 * the last state. `Initialize` only builds the tables; later each new state travels down the chain
 * until a chapter has a row for it, and that row's function runs with the chapter's own steps.
 * `NextStep` adds one to the state, so the order of the enum, not that of the rows, decides what
 * comes next. `WrapUp` then unlocks the interface, saves, and leaves a last hint at the quests.
 */
#include "tutorial/main/main_tutorial.h"

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "progression/search_action_helper.h"
#include "start/entry_point.h"
#include "tutorial/engine/window_guard.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/progression/levels/level_up_window.h"
#include "units/units_manager.h"

namespace {

// `FindHutUnit` in the edit mode tutorial has the same 57 written out, so a change here must be
// made there too.
constexpr int Cottage = 57;

/// Flies the camera to the cottage: the first rent comes there, and the bakery is near.
void ShowCottage() {
    // Without a cottage the camera stays where it is. That can happen when a failed step has
    // completed the tutorial early.
    if (const UnitBase* cottage = UnitsManager::GetSingle.BySid(Cottage))
        SearchActionHelper::FlyTo(cottage->UnitView->AimTargetPosition(), {});
}

/// Points an arrow at the quests' button until the player has opened a window.
void PointAtQuests(TutorialSteps& steps) {
    UiArrowService::SetArrowOnTarget(UiArrow::Turn::Right,
                                     WindowManager::Get<MainInterfaceWindow>()->QuestBubbleRect());
    WindowManager::OpenWindowEvent().Subscribe(&steps, [owner = &steps](const WindowQueue& request) {
        // These two don't count as the player's opening a window, so the arrow and the
        // subscription stay.
        if (request.Is<MainInterfaceWindow>() || request.Is<LevelUpWindow>()) return;
        // The arrow may have been given another target by now, and then it is not this function's
        // to remove.
        if (UiArrowService::IsTarget(WindowManager::Get<MainInterfaceWindow>()->QuestBubbleRect()))
            UiArrowService::Reset();
        // Unsubscribes even if the arrow was left alone, so the handler reacts to one window at
        // most.
        WindowManager::OpenWindowEvent().Unsubscribe(owner);
    });
}

}  // namespace

void TutorialTimeLineV3Controller::WrapUp(TutorialSteps& steps) {
    steps.CleanUp();
    // Comes before `Reinitialize`, so that the main window is set up with these parts already
    // switched on.
    UnlockInterface();
    WindowManager::Get<MainInterfaceWindow>()->Reinitialize();
    // Lets the counter show how many workers there really are; during the tutorial it has always shown four.
    StockManager::Transaction().ForceRefreshMaterial(StockManager::Workers);
    StockManager::Levels().Experience().RecalculateLevel();
    UnitsManager::GetByDistance.SetNotificationsActive(true);
    // Follows the unlocking and the level's recalculation, so that their results are in place when
    // the city is saved.
    EntryPoint::SaveManagerToPrefs();  // from this frame on the player keeps the city
    ShowCottage();
    // Other windows may still be open or queued here, so the arrow waits for a bare main screen.
    // `SetState` stops old waits before it calls the handler, so this new one outlasts the change
    // to the last state.
    steps.When(WindowGuard::IsCityFree, [&steps] { PointAtQuests(steps); });
}

void TutorialTimeLineV3Controller::UnlockInterface() {
    using enum MainInterfaceElement;
    for (const auto element : {QuestScroll, NavigationButton, RewardOnTimer, TimeBonus, Offer, Ads})
        UserManager::MainUi().SetEnabled(element, true);
}

void TutorialTimeLineV3Controller::Initialize() {
    using enum TutorialMainStateV3;
    using S = TutorialSteps;
    constexpr int Woodcutter = 81, Warehouse = 321, Field = 392, Bakery = 703;

    // `Act` is a plain function pointer, so the rows' lambdas capture nothing; they learn their
    // building from the steps, which get it from `Link` below.
    const Rows start{{ShowDialogZizizWithId2, [](S& s) { s.ShowDialog(2); }}};
    const Rows woodcutter{{WoodcutterFocus, [](S& s) { s.FocusOnUnit(); }},
                          {WoodcutterUnitInteractionCraft, [](S& s) { s.UnitInteractionCraft(0, false); }}};
    const Rows warehouse{{ShowDialogZizizWithId59, [](S& s) { s.ShowDialog(59); }},
                         {WarehouseFocusOnUnit,
                          [](S& s) {
                              s.FocusOnUnit();
                              s.When(WindowGuard::IsCityFree, [] { S::ShowMessage("flash:1583751485"); });
                          }},
                         {WarehouseUnitInteractionUpgrade,
                          [](S& s) {
                              // Removes the hint of the state before. If that hint was still
                              // waiting for a free city, `SetState` has already ended the wait, so
                              // it can't appear over the upgrade.
                              s.ClearMessage();
                              s.UnitInteractionUpgrade();
                          }},
                         {WarehouseReadyUpgrade, [](S& s) { s.ReadyAction(); }}};
    // The chapter before was about the warehouse, so the view first goes back to the woodcutter,
    // and the action is asked for in the callback of `AimAt`.
    const Rows firstWood{{ShowDialogZizizWithId195, [](S& s) { s.ShowDialogAfterReward(195); }},
                         {WoodcutterReadyCraft, [](S& s) { s.AimAt(s.CurrentUnit(), [&s] { s.ReadyAction(0); }); }}};
    const Rows livingHouse{{ShowDialogZizizWithId196, [](S& s) { s.ShowDialogAfterReward(196); }},
                           {LivingHouseFocusOnShopButton, [](S& s) { s.FocusOnShopButton(); }},
                           {LivingHouseShopWindow, [](S& s) { s.ShopWindow(); }},
                           {LivingHouseUnitInteractionUpgrade, [](S& s) { s.UnitInteractionUpgrade(); }},
                           {LivingHouseReadyUpgrade, [](S& s) { s.ReadyAction(); }}};
    const Rows field{{ShowDialogSamWithId6, [](S& s) { s.ShowDialogAfterReward(6); }},
                     {FieldFocusOnBubble, [](S& s) { s.FocusOnQuestBubble("flash:1612261126"); }},
                     {FieldQuestWindow, [](S& s) { s.FindMission(82, 1, 2); }},
                     {FieldUnitInteractionCraft, [](S& s) { s.UnitInteractionCraft(0, true); }},
                     {FieldReadyCraft, [](S& s) { s.ReadyAction(); }}};
    const Rows commercial{{ShowDialogZizizWithId53, [](S& s) { s.ShowDialogAfterReward(53); }},
                          {CommercialFocusOnShopButton, [](S& s) { s.FocusOnShopButton(); }},
                          {CommercialShopWindow, [](S& s) { s.ShopWindow(); }},
                          {CommercialUnitInteractionUpgrade, [](S& s) { s.UnitInteractionUpgrade(); }},
                          {CommercialReadyUpgrade, [](S& s) { s.ReadyAction(); }},
                          {CommercialUnitInteractionCraft, [](S& s) { s.UnitInteractionCraft(7, true); }},
                          {CommercialReadyCraft, [](S& s) { s.ReadyAction(); }}};
    // The dialog is handed `Finish` as its follow-up, which ends the tutorial, and `WrapUp` does
    // the work of the last state.
    const Rows end{{ShowDialogZizizWithId60, [](S& s) { s.ShowDialogAfterReward(60, s.Finish()); }},
                   {TutorialEnd, WrapUp}};

    // `Link` returns the new chapter, so each call appends to the tail; a second `Link` on the
    // same chapter would replace what hangs behind it. `LivingHouseShopWindow`, for example,
    // passes four chapters without a match and runs in the fifth, whose steps are about building
    // 57. The woodcutter has two chapters because the warehouse's states come between its own.
    BeginChain(start)
        .Link(woodcutter, Woodcutter)
        .Link(warehouse, Warehouse)
        .Link(firstWood, Woodcutter)
        .Link(livingHouse, Cottage)
        .Link(field, Field)
        .Link(commercial, Bakery)
        .Link(end);
}
