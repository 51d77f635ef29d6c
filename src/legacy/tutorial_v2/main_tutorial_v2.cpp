/*
 * Defines a guided tutorial as an ordered chain of states. `Initialize` pairs each state with a
 * step, gathers the pairs into groups and links the groups, all but the first and last with a
 * building's id; the helper functions are the longer or repeated steps. A step sets up what the
 * player may do, and many steps hand the callback from `steps.Advance()` to a timer, a condition
 * or a window, which moves the tutorial on later. `NextStep` bridges the gap in the state numbers
 * between the first dialog and the first building.
 */
#include "legacy/tutorial_v2/main_tutorial_v2.h"

#include "economy/account/user_manager.h"
#include "start/entry_point.h"
#include "tutorial/engine/window_guard.h"
#include "tutorial/main/main_tutorial.h"
#include "tutorial/windows/tutorial_workers_limit_window.h"
#include "ui/build/shop/shop_service.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/facilities/stock/units/unit_stock_section_service.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/main_interface_window.h"
#include "units/actions/unit_action_base.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/units_manager.h"

namespace {

// One id for uses that must agree: the search in the stock, the unit put on the map, and the link
// of the stock states.
constexpr int StoredHouse = 5345;

// The quest scroll is off from the first woodcutter state until `SamTryCraftFocusOnBubble`. The
// flag is set before the main window is reinitialized.
void ShowQuestBubble(bool isShown) {
    UserManager::MainUi().SetEnabled(MainInterfaceElement::QuestScroll, isShown);
    WindowManager::Get<MainInterfaceWindow>()->Reinitialize();
}

// Blocks first, so that the wait itself is covered too. The timer's function holds `steps` by
// reference, so `steps` must outlive the wait.
void ShowDialogAfter(TutorialSteps& steps, float seconds, int dialogId) {
    steps.BlockAll();
    steps.StartTimer([&steps, dialogId] { steps.ShowDialog(dialogId); }, seconds);
}

/// Lets the player buy a building in the shop; placing it on the map is a state of its own.
void BuyInShop(TutorialSteps& steps, float fingerDelay, float autoFocus) {
    steps.ShopWindow(fingerDelay, autoFocus, steps.Advance());
}

void AskForBuilding(TutorialSteps& steps, TutorialSteps::Tap tap, const char* key,
                    TutorialSteps::Speaker speaker = TutorialSteps::Speaker::Ziziz) {
    // The advance callback goes to the focus on the building and not to the message, so the state
    // does not depend on the message having been shown.
    steps.FocusOnUnit(steps.CurrentUnit(), tap, steps.Advance());
    // The lambda runs later and copies the pointer in `key`, not the text. The callers pass string
    // literals, which live as long as the program.
    steps.When(WindowGuard::IsCityFree,
               [=] { TutorialSteps::ShowMessage(key, TutorialSteps::Position::Bottom, {}, true, speaker); });
}

/// Lets the player tap the building, but not yet collect its goods.
void TapBuilding(TutorialSteps& steps) {
    steps.AllowUnit(steps.CurrentUnit(), {.FingerDelay = 1}, steps.Advance());
}

// `ReadyAction` starts from the callback of `AimAt`, so the finger delay counts from that moment
// and not from the start of the state.
void FlyAndCollect(TutorialSteps& steps, float flightSeconds, float fingerDelay) {
    steps.AimAt(
        steps.CurrentUnit(), [&steps, fingerDelay] { steps.ReadyAction(fingerDelay); }, flightSeconds);
}

// Serves the two upgrades that do not follow a placement, the warehouse and the woodcutter's
// second level, and so opens the window on its upgrade panel itself. The upgrades right after a
// placement call `UnitInteractionUpgrade` directly.
void UpgradeInWindow(TutorialSteps& steps, int fingerDelay, bool isNeedRestoreCamera) {
    UnitInteractionParams params(steps.CurrentUnit());
    params.SearchParams = {.PanelFromStart = ActivePanelFromStart::Upgrade};
    WindowManagerHelper::OpenUnitInteraction(std::move(params));
    steps.UnitInteractionUpgrade(fingerDelay, isNeedRestoreCamera);
}

// ---- the bakery

/// Asks the player to look into the bakery, until a building's window is open.
void AskToLookInside(TutorialSteps& steps) {
    AskForBuilding(steps, {}, "flash:1610631295");
    // `AskForBuilding` has already given an advance callback to the tap. An open building window
    // also ends the state, whichever building it shows; `CraftInside` deals with a wrong one.
    steps.When([] { return WindowGuard::IsOpen(TypeOfComponent<UnitInteractionV3Window>()); }, steps.Advance());
}

void CraftInside(TutorialSteps& steps) {
    // Takes away the text that `AskToLookInside` asked for in the state before.
    steps.ClearMessage();
    // Resets the open window if it shows another building than the tutorial's.
    if (auto* window = WindowManager::Get<UnitInteractionV3Window>();
        window && window->ActiveSelf() && !window->IsReferenceEquals(steps.CurrentUnit()))
        window->CleanUp();
    steps.UnitInteractionCraft(5, true);
}

// ---- the first farm try

/// Lets the player practise dragging a recipe's card. The card goes back, and nothing is made or paid.
void TryCraft(TutorialSteps& steps) {
    // The tutorial state is set on the window itself, so this waits until a building is open. The
    // window then holds the advance callback.
    steps.WhenBuildingIsOpen([&steps] {
        steps.CleanUp();
        WindowManager::Get<UnitInteractionV3Window>()->SetTutorialState(
            {.TutorialProcess = BuildingTutorialProcess::Craft, .Callback = steps.Advance(), .TapFingerDelay = 5});
    });
}

void TellThatWorkersLack(TutorialSteps& steps) {
    WindowManager::Get<UnitInteractionV3Window>()->SetTutorialState(
        {.TutorialProcess = BuildingTutorialProcess::CraftNotEnoughWorkers});
    steps.BlockAll();
    WindowManager::AddUnique<TutorialWorkersLimitWindow>(WindowPriority::OverOtherWindows);
    // The condition is true whenever the window is not asked for, so the wait must begin after
    // `AddUnique`; otherwise it could end at once.
    steps.When([] { return !WindowGuard::IsAskedFor(TypeOfComponent<TutorialWorkersLimitWindow>()); },
               [advance = steps.Advance()] {
                   // The building window is reset before the tutorial moves on, since the next
                   // state plays in the shop.
                   WindowManager::Get<UnitInteractionV3Window>()->CleanUp();
                   advance();
               });
}

// ---- the stock

void FocusOnStockButton(TutorialSteps& steps) {
    // The button is looked up inside the callback, once the city is in view, and not when the
    // state starts.
    steps.WhenInCity([&steps] {
        steps.AllowElement(WindowManager::Get<MainInterfaceWindow>()->StockButton(),
                           {.From = TutorialSteps::Turn::Left, .FingerDelay = 5});
    });
}

// The id is handed over twice: as `SearchId` when the window is requested, and again with the
// advance callback once the window is open, because the tutorial state is set on the window
// itself.
void FindInStock(TutorialSteps& steps) {
    StockV3Window::Params params;
    params.SearchId = StoredHouse;
    WindowManager::AddUnique<StockV3Window>(WindowPriority::High, std::move(params));
    steps.WhenOpen<StockV3Window>([&steps] {
        steps.CleanUp();
        WindowManager::Get<StockV3Window>()->SetTutorialState({StoredHouse, steps.Advance()});
    });
}

void PlaceFromStock(TutorialSteps& steps) {
    steps.BlockAll();
    // Without such a house in the stock the lookup gives null, and nothing is put on the map.
    if (const UnitData* house = UnitsManager::GetUnitDataFromStockBySid(StoredHouse))
        UnitStockSectionService::PutOnMap(house->Id(), ShopServiceV2::GetDefaultUnitSpawnPosition(StoredHouse));
    // The callback starts again from the top, so another try blocks again and looks up the house
    // afresh instead of keeping a pointer from the first one.
    steps.ConfirmPlacement(0, [&steps] { PlaceFromStock(steps); });
}

}  // namespace

/// Goes from the first dialog, which has no state of its own, to the first building, past the states for the game's
/// loading.
void TutorialTimeLineV2Controller::NextStep() {
    // `TutorialSkip` is 0 and `WoodcutterFocusOnShopButton` is 6, so this passes over 1 to 5,
    // which have no rows in `Initialize`. From other states the base class chooses the next one.
    if (StateIndex() == FirstState()) return SetState(int(TutorialMainState::WoodcutterFocusOnShopButton));
    TutorialTimelineController::NextStep();
}

void TutorialTimeLineV2Controller::WaitForAnimationUpload(TutorialSteps& steps) {
    const Ref<UnitBase> field = &steps.CurrentUnit();
    steps.BlockAll();
    // Tests the field and its component each time before asking for the animation, as either may
    // be null while this waits.
    steps.When([field] { return field && field->CultureComponent && field->CultureComponent->IsPlay(); },
               [&steps, field, advance = steps.Advance()] {
                   steps.CleanUp();
                   // Only a running craft is completed. This comes before `advance`, so that the
                   // next state starts with the craft already done.
                   if (field->IsCrafting()) field->CraftingActivity->ImmediatelyCompleteProcess();
                   advance();
               });
}

void TutorialTimeLineV2Controller::Initialize() {
    using enum TutorialMainState;
    using S = TutorialSteps;
    // Some buildings return: `Woodcutter` is linked to three groups and `Farm` to two, so a
    // changed id reaches all of them.
    constexpr int Woodcutter = 81, Warehouse = 321, Bakery = 703, Farm = 392, Cottage = 57, PumpkinPatch = 563,
                  Brickworks = 35;

    const Rows start{{TutorialSkip, [](S& s) { s.ShowDialog(2); }}};
    // Buys, places and upgrades the first building, then starts a craft. The last state lets the
    // player tap the building without collecting; the goods wait for `firstWood`, after the
    // warehouse.
    const Rows woodcutter{{WoodcutterFocusOnShopButton,
                           [](S& s) {
                               ShowQuestBubble(false);
                               s.FocusOnShopButton();
                           }},
                          {WoodcutterShopWindow, [](S& s) { BuyInShop(s, 0, 5); }},
                          {WoodcutterHitOnMap, [](S& s) { s.HitOnMapUnitFromShop(0); }},
                          {WoodcutterUnitInteraction, [](S& s) { s.UnitInteractionUpgrade(5, true); }, 10},
                          {WoodcutterReadyForComplete, [](S& s) { s.ReadyAction(0); }},
                          {WoodcutterCraft, [](S& s) { s.UnitInteractionCraft(0, true); }},
                          {WoodcutterReadyCraft, TapBuilding}};
    const Rows warehouse{
        {ShowDialogZizizWithId59, [](S& s) { s.ShowDialog(59); }},
        {WarehouseFocusOnUnit, [](S& s) { AskForBuilding(s, {.From = S::Turn::Top}, "flash:1583751485"); }},
        {WarehouseRestore,
         [](S& s) {
             // Removes the text that `WarehouseFocusOnUnit` asked for, before the window opens.
             s.ClearMessage();
             UpgradeInWindow(s, 0, true);
         },
         10},
        {WarehouseRestoreReadyUpgrade, [](S& s) { s.ReadyAction(); }}};
    // Comes back to the woodcutter from the warehouse: the camera gets 2 seconds for the flight,
    // and the finger delay of 3 follows it.
    const Rows firstWood{{WoodcutterWaitForGiveCraft, [](S& s) { FlyAndCollect(s, 2, 3); }},
                         {ShowDialogZizizWithId53, [](S& s) { ShowDialogAfter(s, 2, 53); }}};
    // The woodcutter's craft directly follows the finished upgrade. Here a state stands between
    // the two, in which the player is asked to open the bakery.
    const Rows commercial{{CommercialFocusWindow, [](S& s) { s.FocusOnShopButton(); }},
                          {CommercialShopWindow, [](S& s) { BuyInShop(s, 5, 10); }},
                          {CommercialHitOnMap, [](S& s) { s.HitOnMapUnitFromShop(0); }},
                          {CommercialUnitInteractionUpgrade, [](S& s) { s.UnitInteractionUpgrade(5, true); }, 10},
                          {CommercialWaitForUpgradeCompleted, [](S& s) { s.ReadyAction(); }},
                          {CommercialWaitForClickOnUnit, AskToLookInside},
                          {CommercialUnitInteractionCraft, CraftInside},
                          {CommercialWaitForGiveCraft, [](S& s) { s.ReadyAction(); }},
                          {ShowDialogSamWithId6, [](S& s) { ShowDialogAfter(s, 2, 6); }}};
    // Makes nothing: a practice drag, then the window about missing workers, which leads to the
    // cottage in `livingHouse`. The real craft on the same farm follows in `samCraft`.
    const Rows samTryCraft{{SamTryCraftFocusOnBubble,
                            [](S& s) {
                                // The scroll has been off since the first woodcutter state, and
                                // must be back before the next line points at a quest bubble.
                                ShowQuestBubble(true);
                                s.FocusOnQuestBubble("flash:1612261126");
                            }},
                           {SamTryCraftQuestWindow, [](S& s) { s.FindMission(82, 1, 0); }},
                           {SamTryCraftUnitInteractionCraft, TryCraft, 10},
                           {SamTryCraftNotEnoughWorker, TellThatWorkersLack}};
    // Has no state for the shop button, unlike the woodcutter and the bakery, and begins in the
    // shop itself.
    const Rows livingHouse{{LivingHouseShopWindow, [](S& s) { BuyInShop(s, 5, 10); }},
                           {LivingHouseStandOnMap, [](S& s) { s.HitOnMapUnitFromShop(5); }, 10},
                           {LivingHouseUnitInteraction, [](S& s) { s.UnitInteractionUpgrade(5, true); }, 10},
                           {LivingHouseWaitForUpgradeCompleted, [](S& s) { FlyAndCollect(s, 0.5f, 0.5f); }},
                           {LivingHouseUpgradeCompleted, [](S& s) {
                                s.BlockAll();
                                UISystem::MainDashboardPanel()->Refresh();  // the dashboard now counts the real workers
                                // Leaves 2 seconds with the refreshed dashboard before the farm's
                                // turn.
                                s.StartTimer(s.Advance(), 2);
                            }}};
    // `SamCraftWaitForAnimationUpload` asks nothing of the player: `s.Advance()` returns the
    // callback, and the second pair of parentheses calls it at once. `FieldWaitForAnimationUpload`
    // does the same.
    const Rows samCraft{{SamCraftWaitForClickOnUnit,
                         [](S& s) {
                             AskForBuilding(s, {.From = S::Turn::Top, .FingerDelay = 4}, "flash:1610631221",
                                            S::Speaker::Sam);
                         }},
                        {SamCraftUnitInteractionCraft,
                         [](S& s) {
                             s.ClearMessage();
                             s.UnitInteractionCraft(9, true, 5);
                         },
                         10},
                        {SamCraftWaitForAnimationUpload, [](S& s) { s.Advance()(); }},
                        {SamCraftWaitForGiveCraft, [](S& s) { s.ReadyAction(5); }},
                        {ShowDialogSamWithId79, [](S& s) { ShowDialogAfter(s, 2, 79); }}};
    // Reaches the shop by way of a quest: the bubble, the mission in the quest window, then the
    // purchase.
    const Rows field{{FieldFocusOnBubble, [](S& s) { s.FocusOnQuestBubble(nullptr); }, 10},
                     {FieldQuestWindow, [](S& s) { s.FindMission(5, 1, 5); }, 10},
                     {FieldShopWindow, [](S& s) { BuyInShop(s, 5, 10); }},
                     {FieldStanOnMap, [](S& s) { s.HitOnMapUnitFromShop(0); }, 10},
                     {FieldUnitInteractionUpgrade, [](S& s) { s.UnitInteractionUpgrade(5, true); }, 10},
                     {FieldWaitForUpgradeCompleted, [](S& s) { s.ReadyAction(); }},
                     {FieldUpgradeCompletedStartCraft, [](S& s) { s.UnitInteractionCraft(5, true, 5); }, 10},
                     {FieldWaitForAnimationUpload, [](S& s) { s.Advance()(); }},
                     {FieldWaitForReadyCraft, TapBuilding},
                     {ShowDialogZizizWithId7, [](S& s) {
                          s.BlockAll();
                          s.StartTimer(
                              [&s] {
                                  // The tap in the state before collects nothing, so the unit is
                                  // clicked here in the player's place, if it is ready, and before
                                  // the dialog opens.
                                  if (s.CurrentUnit().IsReady()) s.CurrentUnit().UnitAction->Click();
                                  s.ShowDialog(7);
                              },
                              2);
                      }}};
    // The house comes from the stock and not from the shop, so there are no states for buying or
    // upgrading.
    const Rows stock{{StockFocusOnIcon, [](S& s) { FocusOnStockButton(s); }, 10},
                     {StockFocusOnBuild, [](S& s) { FindInStock(s); }, 10},
                     {StockHitOnMap, [](S& s) { PlaceFromStock(s); }, 10},
                     {ShowDialogZizizWithId58, [](S& s) { ShowDialogAfter(s, 1, 58); }}};
    // Nothing is bought or placed: the quest leads straight to a craft in the brickworks. The
    // closing dialog comes without the pause that `ShowDialogAfter` makes.
    const Rows mine{{MineFocusOnBubble, [](S& s) { s.FocusOnQuestBubble(nullptr); }},
                    {MineQuestWindow, [](S& s) { s.FindMission(268, 1, 5); }},
                    {MineUnitInteractionCraft, [](S& s) { s.UnitInteractionCraft(9, true, 5); }},
                    {MineWaitForReadyCraft, [](S& s) { s.ReadyAction(5); }},
                    {ShowDialogZizizWithId52, [](S& s) { s.ShowDialog(52); }}};
    const Rows secondLevel{{Lvl2WoodcutterFocusOnBubble, [](S& s) { s.FocusOnQuestBubble(nullptr, 5); }, 10},
                           {Lvl2WoodcutterQuestWindow, [](S& s) { s.FindMission(12, 1, 5); }, 10},
                           {Lvl2WoodcutterUnitInteractionUpgrade, [](S& s) { UpgradeInWindow(s, 5, false); }, 10},
                           {Lvl2WoodcutterWaitForUpgrade, [](S& s) { FlyAndCollect(s, 0.5f, 5); }},
                           {ShowDialogZizizWithId60, [](S& s) {
                                // `s.Finish()` is called when the step starts, but its result runs
                                // only from the dialog's callback. The sync comes last, after the
                                // tutorial has been finished.
                                s.ShowDialog(60, s.DuringState([finish = s.Finish()] {
                                    finish();
                                    EntryPoint::ForceSyncToServer();
                                }));
                            }}};
    // Shares `WrapUp` with `TutorialTimeLineV3Controller`, so a change there also changes how this
    // tutorial ends.
    const Rows end{{TutorialEnd, TutorialTimeLineV3Controller::WrapUp}};

    // The links stand in the order of the enum: `start` is 0, the groups from `woodcutter` to
    // `secondLevel` run from 6 to 65 without a gap, and `end` is -2.
    BeginChain(start)
        .Link(woodcutter, Woodcutter)
        .Link(warehouse, Warehouse)
        .Link(firstWood, Woodcutter)
        .Link(commercial, Bakery)
        .Link(samTryCraft, Farm)
        .Link(livingHouse, Cottage)
        .Link(samCraft, Farm)
        .Link(field, PumpkinPatch)
        .Link(stock, StoredHouse)
        .Link(mine, Brickworks)
        .Link(secondLevel, Woodcutter)
        .Link(end);
}
