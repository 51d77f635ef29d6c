// The steps of `TutorialSteps` in which the player uses or upgrades a building, or gets to it through the shop or the
// quests.
#include <stdexcept>
#include <utility>

#include "interaction/interaction_system.h"
#include "placement/pick_up_manager.h"
#include "server/time/unix_time.h"
#include "shop/shop_manager.h"
#include "tutorial/engine/tutorial_steps.h"
#include "tutorial/engine/window_guard.h"
#include "tutorial/windows/tutorial_drag_craft_window.h"
#include "ui/build/placement/pick_up_window.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/build/shop/shop_service.h"
#include "ui/build/shop/shop_window.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"
#include "units/actions/unit_action_base.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/units_manager.h"

namespace {

constexpr int CraftSeconds = 5;  // nobody waits for a recipe's real time in a tutorial

// Checks first whether the window is open, so a step may call this even if the player has already
// closed it.
template <class TWindow>
void CloseStepWindow() {
    if (WindowManager::IsWindowOpen<TWindow>()) WindowManager::Get<TWindow>()->CleanUp();
}

// Dereferences the window at once, so call this only while it is open, as in the action of
// `WhenBuildingIsOpen`.
UnitInteractionV3Window& BuildingWindow() {
    return *WindowManager::Get<UnitInteractionV3Window>();
}

/// Taps the building for the player, and taps it again whenever its window does not open.
Routine OpenBuilding(Ref<UnitBase> unit, std::function<void()> onOpen) {
    const ComponentType& window = TypeOfComponent<UnitInteractionV3Window>();
    // Waits while the player is placing the building, since its window opens by itself afterwards.
    while (WindowGuard::IsAskedFor(TypeOfComponent<PickUpWindow>())) co_await NextFrame();
    // `unit` turns false when the building is gone; the routine then ends without running
    // `onOpen`.
    while (unit) {
        // Clicks only if nobody has asked for the window yet. The wait below ends either with the
        // window open or with its request gone; in the second case the loop pauses half a second
        // and clicks again.
        if (!WindowGuard::IsAskedFor(window)) unit->UnitAction->Click();
        while (WindowGuard::IsAskedFor(window) && !WindowGuard::IsOpen(window)) co_await NextFrame();
        if (WindowGuard::IsOpen(window)) co_return onOpen();
        co_await Seconds(0.5);
    }
}

}  // namespace

// Looks the building up anew on each call, so callbacks that run later need not keep a reference
// to it. Inside `DuringState` the exception is logged and completes the tutorial.
UnitBase& TutorialSteps::CurrentUnit() const {
    UnitBase* unit = UnitsManager::GetSingle.BySid(_currentUnitSid);
    if (!unit) throw std::runtime_error(fmt::format("User don't have building {} for tutorial", _currentUnitSid));
    return *unit;
}

// `action` is not wrapped in `DuringState`. `StopWaiting` ends the wait, and `ActWhen` drops the
// action after a change of city.
void TutorialSteps::WhenInCity(Action action) {
    BlockAll();
    When(WindowGuard::IsCityFree, std::move(action));
}

// The building is looked up here and not when the window opens, so it must already stand in the
// city when the step begins.
void TutorialSteps::WhenBuildingIsOpen(Action action) {
    BlockAll();
    _routines.Start(OpenBuilding(&CurrentUnit(), std::move(action)));
}

// The tap calls `Advance()`, which is bound to the state that is current now, so a tap that
// arrives after this state has ended changes nothing.
void TutorialSteps::AllowElement(RectTransform& element, Tap tap) {
    UISystem::UiRaycastBlocker().UiBlockAllExcept(tap.IsReal, Advance(), RaycastBlocker::BlockMode::UiMode,
                                                  {&element.GetObject()});
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, element, tap.From, true, tap.FingerDelay);
}

// ---- in the building's window

void TutorialSteps::UnitInteractionCraft(int craftMessageDelay, bool isNeedSpeedUp, int fingerDelay) {
    WhenBuildingIsOpen([=, this] {
        CleanUp();  // from here on `UiDragBlocker` decides what can be touched
        BuildingWindow().SetTutorialState({.TutorialProcess = BuildingTutorialProcess::Craft,
                                           .IsNeedRealClick = true,
                                           .Callback = DuringState([=, this] { OnRecipeDropped(isNeedSpeedUp); }),
                                           .TapFingerDelay = fingerDelay,
                                           .CraftMessageDelay = craftMessageDelay,
                                           .CraftSeconds = CraftSeconds});
    });
}

// Runs once the recipe is on the building. It shortens the craft, and then either leaves at once
// or has the player speed it up.
void TutorialSteps::OnRecipeDropped(bool isNeedSpeedUp) {
    BlockAll();
    CloseStepWindow<TutorialDragCraftWindow>();
    UnitBase& unit = CurrentUnit();
    // Replaces the end of the craft, whatever the recipe's own duration: dropped at second 1000,
    // it ends at 1005. The bubble and the window are refreshed afterwards, so that they show the
    // new time.
    unit.UnitData.SetCraftingTime(UnixTime::NowTime() + CraftSeconds);
    if (unit.NotificationComponent) unit.NotificationComponent->RefreshState();
    BuildingWindow().Refresh();
    // `Advance()` is called now and not inside the lambda, which ties `leave` to the present
    // state. The window closes first, so that the next state does not begin behind it.
    const Action leave = [advance = Advance()] {
        CloseStepWindow<UnitInteractionV3Window>();
        advance();
    };
    // The craft may still be running when the next state begins; `ReadyAction` completes whatever
    // is left of it.
    if (!isNeedSpeedUp) return leave();

    // The few seconds may have run out before the tap, and then there is nothing left to complete.
    const Action speedUp = DuringState([this] {
        if (CurrentUnit().IsCrafting()) CurrentUnit().CraftingActivity->ImmediatelyCompleteProcess();
    });
    BuildingWindow().SetTutorialState(
        {.TutorialProcess = BuildingTutorialProcess::CraftBoost, .IsNeedRealClick = true, .Callback = speedUp});
    if (Object* button = UISystem::UiRaycastBlocker().Target())
        FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *RectTransform::Of(*button), Turn::Top, true);
    // Watches the craft and not the tap, so the step also goes on when the craft ends by itself
    // after its 5 seconds.
    When([unit = Ref<UnitBase>(&CurrentUnit())] { return unit && !unit->IsCrafting(); }, leave);
}

void TutorialSteps::UnitInteractionUpgrade(int fingerDelay, bool isNeedRestoreCamera) {
    // Created before the window opens, so it belongs to the state in which the step began. A retry
    // runs the whole step again, including the wait for the window.
    const Action onTap = DuringState([=, this] {
        UnitBase& unit = CurrentUnit();
        // Asks the player again if their tap has not started the upgrade.
        if (unit.IsSimpleStage()) return UnitInteractionUpgrade(fingerDelay, isNeedRestoreCamera);
        if (isNeedRestoreCamera)
            BuildingWindow().CleanUpWithRestoreCamera();
        else
            CloseStepWindow<UnitInteractionV3Window>();
        // Completes the upgrade at once, so that the next state finds it done and nobody waits for
        // its real duration.
        if (unit.IsUpgrade()) unit.UpgradeActivity->ImmediatelyCompleteProcess();
        if (!isNeedRestoreCamera) return Advance()();
        constexpr float FlightBackSeconds = 0.6f;
        // Touches stay blocked while the camera flies back, and the next state begins only when
        // the 0.6 seconds are over.
        BlockAll();
        StartTimer(Advance(), FlightBackSeconds);
    });
    WhenBuildingIsOpen([=] {
        BuildingWindow().SetTutorialState({.IsNeedRealClick = true, .Callback = onTap, .TapFingerDelay = fingerDelay});
    });
}

void TutorialSteps::ReadyAction(float fingerDelay) {
    // The tap that `AllowUnit` lets through is not real here, so the click that collects is made
    // in code. Completing comes before the check for readiness: if 3 of the 5 seconds are left,
    // the craft is finished first and can then be collected. The tutorial advances even if nothing
    // was ready.
    const Action collect = [this] {
        UnitBase& unit = CurrentUnit();
        if (unit.IsCrafting()) unit.CraftingActivity->ImmediatelyCompleteProcess();
        if (unit.IsReady()) unit.UnitAction->Click();
        Advance()();
    };
    AllowUnit(CurrentUnit(), {.FingerDelay = fingerDelay}, collect);
}

// ---- the shop

void TutorialSteps::FocusOnShopButton() {
    // The tap is not real, so it only enters the next state; the step `ShopWindow` opens the shop
    // itself.
    WhenInCity([this] { AllowElement(WindowManager::Get<MainInterfaceWindow>()->ShopButton(), {.From = Turn::Left}); });
}

void TutorialSteps::ShopWindow(float fingerDelay, float autoFocus, Action onBuy) {
    BlockAll();
    // The blocker is shared by all steps, so this value outlasts the call; the callback below puts
    // the usual one back after the purchase.
    UISystem::UiRaycastBlocker().AutoFocus = autoFocus;
    ShopManager::SetOpenShopParams({_currentUnitSid}, false);
    ::ShopWindow::Params params;
    params.TutorialParams = {fingerDelay, _currentUnitSid, DuringState([this, onBuy = std::move(onBuy)] {
                                 BlockAll();
                                 UISystem::UiRaycastBlocker().AutoFocus = RaycastBlocker::UsualAutoFocus;
                                 ::ShopWindow::Close();
                                 // A given `onBuy` takes over completely, and must then see to the
                                 // placement and to advancing the tutorial.
                                 onBuy ? onBuy() : HitOnMapUnitFromShop(0);
                             })};
    WindowManager::AddUnique<::ShopWindow>(WindowPriority::High, std::move(params));
}

void TutorialSteps::HitOnMapUnitFromShop(int tapFingerDelay) {
    ShopServiceV2::BuyDefaultPresetPosition(_currentUnitSid);
    // Leaving the placement opens the shop again with its default arguments, so the player goes
    // round between shop and placement until the building stands.
    ConfirmPlacement(tapFingerDelay, [this] { ShopWindow(); });
}

void TutorialSteps::ConfirmPlacement(int tapFingerDelay, Action tryAgain) {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    camera.ResetAim();
    if (const UnitBase* unit = PickUpManager::ActiveUnitBase())
        camera.AimMovementImmediate(unit->GetObject().WorldPosition());
    // The placement's buttons wait until the shop has gone: the second tap of a double tap would confirm a place that
    // the player has not seen yet.
    When([] { return WindowGuard::IsOpen(TypeOfComponent<PickUpWindow>()); },
         [=, this] { UISystem::PlacementModePanel()->SetTutorial({.TapFingerDelay = tapFingerDelay}); });
    // The end of a placement does not tell whether it was confirmed, so the building's presence in
    // the city decides. The placement must have begun before this call, or the wait would end at
    // once and run `tryAgain`.
    When([] { return !PickUpManager::IsPlacing(); },
         [this, tryAgain = std::move(tryAgain)] {
             UnitsManager::IsExistInWorldBySid(_currentUnitSid) ? Advance()() : tryAgain();
         });
}

// ---- quests

void TutorialSteps::FocusOnQuestBubble(const char* messageKey, float fingerDelay) {
    // The message waits for the free city as well, so it does not appear over a window that is
    // still open.
    WhenInCity([=, this] {
        AllowElement(WindowManager::Get<MainInterfaceWindow>()->QuestBubbleRect(), {.FingerDelay = fingerDelay});
        if (messageKey) ShowMessage(messageKey);
    });
}

void TutorialSteps::FindMission(int questId, int missionId, int fingerDelay) {
    // `BlockAll` leaves messages standing, so the one from an earlier step is removed here.
    ClearMessage();
    BlockAll();
    QuestViewerBetterWindow::Params params;
    params.QuestSelected = questId;
    // Only `advance` is bound to the state: a late call would still close the window, but not skip
    // a state.
    params.TutorialParams = {missionId, fingerDelay, [advance = Advance()] {
                                 CloseStepWindow<QuestViewerBetterWindow>();
                                 advance();
                             }};
    WindowManager::AddUnique<QuestViewerBetterWindow>(WindowPriority::High, std::move(params));
}
