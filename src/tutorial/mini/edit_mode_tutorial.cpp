#include <utility>

#include "engine/input/input.h"
#include "placement/pick_up_manager.h"
#include "roads/building/road_builder.h"
#include "tutorial/mini/mini_tutorials.h"
#include "ui/build/placement/pick_up_window.h"
#include "ui/build/placement/placement_mode_panel.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "units/units_manager.h"

namespace {

/// The tutorial's road tiles, by their places in the list of all roads: one that stays, and two that are deleted.
constexpr std::size_t KeptTile = 8, FirstDeletedTile = 9, SecondDeletedTile = 10;

/// The hut that the player is to move: the city's old hut, or else the cottage of the main tutorial; null when both
/// were moved.
UnitBase* FindHutUnit() {
    for (const auto& [sid, cell] : {std::pair{5019, Int2(104, 170)}, {57, Int2(98, 176)}})
        if (UnitBase* hut = UnitsManager::GetSingle.BySid(sid); hut && hut->UnitData.Position() == cell) return hut;
    return nullptr;
}

bool RoadEntityCheck() {
    const auto roads = UnitsManager::GetRoad.All();
    const auto liesAt = [&](std::size_t tile, int y) { return roads[tile]->UnitData.Position() == Int2(110, y); };
    return roads.size() > SecondDeletedTile && liesAt(KeptTile, 182) && liesAt(FirstDeletedTile, 176) &&
           liesAt(SecondDeletedTile, 170);
}

UnitBase& LessonTile(std::size_t place) {
    return *UnitsManager::GetRoad.All().at(place);
}

/// Marks only the tutorial's two tiles for deletion. A finger that slides over the road marks others too, and the
/// tutorial's new road begins at one of those.
void MarkLessonTiles() {
    RoadBuilderDeleteService& service = RoadBuilder::DeleteService();
    service.ClearDeletePool();
    for (const std::size_t tile : {FirstDeletedTile, SecondDeletedTile}) service.AddRoadToDeletePool(LessonTile(tile));
}

bool IsScreenUntouched() {
    return Input::Get().Touches().empty();
}

void AskForEditButton(TutorialSteps& steps, const char* key,
                      TutorialSteps::Position position = TutorialSteps::Position::Bottom) {
    steps.WhenOpen<TransformModeWindow>([&steps, key, position] {
        steps.Ask(key, position, [](TutorialSteps::Action advance) {
            const auto state = TutorialEditModeState(TutorialManager::StateIndex());
            WindowManager::Get<TransformModeWindow>()->SetTutorialStep(state, std::move(advance));
        });
    });
}

/// Asks the player to tap a unit until it is chosen: a touch that slides off or rests too long chooses nothing.
void AskForUnit(TutorialSteps& steps, Ref<UnitBase> unit, bool (*isChosen)()) {
    if (!unit) return steps.Finish()();
    steps.AllowUnit(*unit, {.From = TutorialSteps::Turn::Top, .IsReal = true}, [&steps, unit, isChosen] {
        steps.StopWaiting();
        steps.When(IsScreenUntouched,
                   [&steps, unit, isChosen] { isChosen() ? steps.Advance()() : AskForUnit(steps, unit, isChosen); });
    });
}

void FlyAndAskForUnit(TutorialSteps& steps, UnitBase* unit, const char* key, TutorialSteps::Position position,
                      bool (*isChosen)()) {
    if (!unit) return steps.Finish()();
    steps.AimAt(*unit, [&steps, target = Ref<UnitBase>(unit), isChosen] { AskForUnit(steps, target, isChosen); });
    steps.ShowMessage(key, position);
}

void AskForRoadTool(TutorialSteps& steps);

bool IsRoadToolActive() {
    return RaycastSystem::Instance().RaycastState() == RaycastState::RoadBuilderManagerActive &&
           !RoadBuilder::DeleteService().DeleteModeActive;
}

/// Helps the player to lay the new road: whenever they don't touch the screen, the tutorial's finger shows where the
/// road begins, or the way back to the road tool.
void GuideAlongRoad(TutorialSteps& steps) {
    steps.StopWaiting();
    steps.CleanUp();
    steps.When(IsScreenUntouched, [&steps] {
        if (RoadBuilder::RoadToAddCount() > 0) return AskForEditButton(steps, nullptr);
        // Ends the tutorial when the road has no room: the player may have moved the hut to where the road would go.
        if (!RoadBuilderService::CanGoOnFrom(LessonTile(KeptTile))) return steps.Finish()();
        if (!IsRoadToolActive()) return AskForRoadTool(steps);
        steps.PointAt(LessonTile(KeptTile), {});
        steps.When([] { return !IsScreenUntouched(); }, [&steps] { GuideAlongRoad(steps); });
    });
}

void AskForRoadTool(TutorialSteps& steps) {
    steps.Ask(nullptr, TutorialSteps::Position::Top, [&steps](const TutorialSteps::Action&) {
        WindowManager::Get<TransformModeWindow>()->SetTutorialStep(
            TutorialEditModeState::OnMessageTap2, steps.DuringState([&steps] { GuideAlongRoad(steps); }));
    });
}

void AskForNewPlace(TutorialSteps& steps) {
    steps.ClearMessage();
    steps.WhenOpen<PickUpWindow>([&steps] {
        steps.CleanUp();
        steps.ShowMessage("flash:1610638734");
        UISystem::PlacementModePanel()->SetTutorial({.TapFingerDelay = 5, .BlockRaycast = false});
        // Lets the tutorial go on however the placement ends: the cancel button and a pause of the game end it, too.
        steps.When([] { return !PickUpManager::IsPlacing(); }, steps.Advance());
    });
}

}  // namespace

bool TutorialEditMode::ImplementedStartCondition() const {
    return FindHutUnit() && RoadEntityCheck();
}

void TutorialEditMode::Initialize() {
    using enum TutorialEditModeState;
    using enum TutorialSteps::Position;
    using S = TutorialSteps;
    BeginChain({
        {EditModeStart,
         [](S& s) { s.WhenOpen<TransformModeWindow>([&s] { s.Tell("flash:1610637126", Bottom, 10); }); }},
        {OnMessageTap1, [](S& s) { AskForEditButton(s, "flash:1610637225"); }},
        {OnDeleteRoadTap,
         [](S& s) {
             FlyAndAskForUnit(s, &LessonTile(FirstDeletedTile), "flash:1610637435", Top,
                              [] { return RoadBuilder::RoadToDeleteCount() >= 1; });
         }},
        {OnSelectedFirstRoadTile,
         [](S& s) {
             s.ShowMessage("flash:1610638506", Top);
             AskForUnit(s, &LessonTile(SecondDeletedTile), [] { return RoadBuilder::RoadToDeleteCount() >= 2; });
         }},
        {OnSelectedSecondRoadTile,
         [](S& s) {
             MarkLessonTiles();
             AskForEditButton(s, "flash:1610638596");
         }},
        {OnDeleteRoadTiles,
         [](S& s) {
             TutorialManager::Timeline()->SetScipTo(int(OnMovingModeTap));
             AskForEditButton(s, "flash:1610637454");
         }},
        {OnMovingModeTap,
         [](S& s) {
             FlyAndAskForUnit(s, FindHutUnit(), "flash:1610638418", Bottom, [] { return PickUpManager::IsPlacing(); });
         }},
        {OnSelectBuilding, AskForNewPlace},
        {OnBuildingMoveConfirm,
         [](S& s) {
             TutorialManager::Timeline()->SetScipTo(int(OnMessageTap2));
             s.ClearMessage();
             s.WhenOpen<TransformModeWindow>([&s] { s.Tell("flash:1610637476", Bottom, 10); });
         }},
        {OnMessageTap2, [](S& s) { AskForEditButton(s, "flash:1610637494"); }},
        {OnBuildRoadTap, [](S& s) { AskForEditButton(s, "flash:1610637514", Top); }},
        // The road tool itself ends the states `OnChooseRoadType` and `OnChooseStartPoint`, when the player has done
        // what they ask.
        {OnChooseRoadType,
         [](S& s) {
             // Moves the view to where the road begins, since that place may lie behind the road picker, and the player
             // cannot move the view.
             s.AimAt(LessonTile(KeptTile), [&s] { GuideAlongRoad(s); });
             s.ShowMessage("flash:1610637533", Top);
         }},
        {OnChooseStartPoint,
         [](S& s) {
             GuideAlongRoad(s);
             s.ShowMessage("flash:1610637620", Top);
         }},
        {OnChooseEndPoint,
         [](S& s) {
             TutorialManager::Timeline()->SetScipTo(EndState);
             GuideAlongRoad(s);
         }},
        {OnConfirmRoadBuilding, [](S& s) { s.TellLast("flash:1610637658", Top); }},
        {TutorialEnd,
         [](S& s) {
             s.ClearMessage();
             s.CleanUp();
             if (auto* window = WindowManager::Get<TransformModeWindow>()) window->Leave();
         }},
    });
}
