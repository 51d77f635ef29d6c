/*
 * Stages three scenes in the open: workers and parked cars at a lumber mill, bikers who leave a
 * petrol station, and two fishermen with a boat. Each puts its figures on Stage, sets IsActive and
 * aims the camera. The first two also block road nodes and use the length of a clip to time what
 * follows it, while the fishermen repeat their acts in a loop.
 */
#include "tutorial/cut_scenes/outdoor_cut_scenes.h"

#include <stdexcept>

#include "engine/render/components/sprite_renderer.h"
#include "roads/graph/graph_node.h"
#include "roads/graph/road_cars_line.h"
#include "tutorial/cut_scenes/cut_scene_window.h"
#include "units/unit_base.h"

// ---- the lumber mill

void CutSceneLumberMill::OpenAction() {
    using namespace CutSceneHelpService;
    constexpr int LumberMillSid = 44;
    constexpr const char* Workers = "Lumbermill_Cutscene_Anim_People";
    const Vec2 carsStartPos(-35.02f, -30.441f), carsSecondPos(-33.798f, -29.833f), workersStartPos(-36.42f, -28.324f);

    Stage.Replace(Stage.Building(LumberMillSid));
    Stage.AddFigure(Workers, workersStartPos);

    // Both ends of this line are blocked, and also the far end of the first line beyond it, if
    // there is one: three blocks at most.
    const Lane lane = LaneAt(carsStartPos, Side::Down);
    Stage.Block(*lane.Line->Point1);
    Stage.Block(*lane.Line->Point2);
    if (const RoadLines& beyond = lane.Line->GetNeighborsLinesForPoint(lane.Towards.Get()); !beyond.empty()) {
        Stage.Block(*beyond.front()->GetOppositePoint(lane.Towards.Get()));
        ClearOfCars(*beyond.front());
    }
    // The line is cleared before the scene's own cars are put there, so that they are not cleared
    // with the rest.
    ClearOfCars(*lane.Line);

    const auto park = [&](const std::string& view, Vec2 position) {
        CarEntity* car = SpawnCar(view, lane, position);
        if (!car) throw std::runtime_error("the traffic has no car " + view);
        Stage.Park(*car);
    };
    park(CarName(2), carsStartPos);
    park(CarName(1), carsSecondPos);

    IsActive = true;
    Stage.Aim(carsStartPos, true);
    // The workers go when their clip is over; the cars, the blocks and the mill's own animation
    // wait for Close, which runs in the dark.
    After(Stage.ClipLength(Workers), [this] {
        Stage.RemoveFigures();
        CloseWithEffect([this] { Close(); });
    });
}

void CutSceneLumberMill::Close() {
    Stage.Clear();
    IsActive = false;
}

void CutSceneLumberMill::StopScene() {
    if (CutSceneWindow* window = OwnWindow()) window->CleanUp();
}

// ---- the petrol station

void CutSceneGasStation::OpenAction() {
    constexpr int GasStationSid = 308;
    UnitBase& station = Stage.Building(GasStationSid);
    IsActive = true;
    OneBikersStart(station);
    TwoBikersStart(station);
    Stage.Aim(station.GetObject().WorldPosition(), false);
}

// The biker is a figure until the clip ends, then a car of the traffic takes his place. The lane
// opens only after that, so that the car finds its spot free.
void CutSceneGasStation::OneBikersStart(UnitBase& station) {
    constexpr const char* Clip = "Gasstation_One_Biker";
    const Vec2 onRoad(-0.746f, -32.627f);
    const Ref<Object> biker = &Stage.AddFigure(Clip, station, {0.831f, -1.166f}, Stage.OverUnit).GetObject();
    biker->Get<SpriteRenderer>()->MirrorX = true;
    After(Stage.ClipLength(Clip), [this, biker, onRoad, lane = CloseLane(onRoad, Side::Down)] {
        if (biker) biker->Destroy();
        CutSceneHelpService::SpawnCar(CarName(0), lane, onRoad);
        OpenLane(lane);
    });
}

// Both bikers are one figure, but their cars appear at different times: with a clip of 10 seconds,
// one after 8.71 seconds and the other after 10. The later step also closes the window, if the
// scene still has it.
void CutSceneGasStation::TwoBikersStart(UnitBase& station) {
    constexpr const char* Clip = "Gasstation_Two_Bikers";
    constexpr float SecondLeavesAt = 0.871f;  // as a part of the clip's length
    const Vec2 second(-3.322f, -32.065f), third(-2.873f, -32.257f);
    const Ref<Object> bikers = &Stage.AddFigure(Clip, station, {-1.173f, -1.071f}, 1).GetObject();
    const float seconds = Stage.ClipLength(Clip);
    const CutSceneHelpService::Lane lane = CloseLane(second, Side::Left);
    After(SecondLeavesAt * seconds, [this, lane, second] { CutSceneHelpService::SpawnCar(CarName(1), lane, second); });
    After(seconds, [this, bikers, lane, third] {
        if (bikers) bikers->Destroy();
        CutSceneHelpService::SpawnCar(CarName(2), lane, third);
        OpenLane(lane);
        if (OwnWindow()) CloseWithEffect([this] { StopScene(); });
    });
}

CutSceneHelpService::Lane CutSceneGasStation::CloseLane(Vec2 position, Side side) {
    const CutSceneHelpService::Lane lane = CutSceneHelpService::LaneAt(position, side);
    CutSceneHelpService::ClearOfCars(*lane.Line);
    Stage.Block(*lane.Line->Point1);
    Stage.Block(*lane.Line->Point2);
    return lane;
}

// Without the line its ends cannot be reached, so all blocks of the stage go, the other lane's
// too.
void CutSceneGasStation::OpenLane(const CutSceneHelpService::Lane& lane) {
    if (!lane.Line) return Stage.OpenAll();  // the player has removed the road, but maybe not its ends
    Stage.Open(*lane.Line->Point1);
    Stage.Open(*lane.Line->Point2);
}

// ---- the shore

namespace {
constexpr Vec2 FishManOnePos(-11.371f, -48.8f), FishManSecondPos(-11.227f, -48.53f), FishingBoatPos(-13.08f, -49.8f);
}

void CutSceneFishMans::PlayCutScene() {
    constexpr float SceneSeconds = 5;  // from the request on, however long the window has to wait
    _cutSceneSequence = After(SceneSeconds, [this] { CloseWithEffect([this] { HideCutScene(); }); });
    OpenWindow();
}

void CutSceneFishMans::OpenAction() {
    Stage.Aim(FishManOnePos, true);
    ContinueActiveScene();
}

void CutSceneFishMans::ContinueActiveScene() {
    // Keeps a second call from doubling the figures.
    if (IsActive) return;
    const auto act = [](const char* clip, float rounds) { return Act{clip, rounds * CutSceneStage::ClipLength(clip)}; };
    const Act caught = act("Beach_Man1_Cought", 1), check = act("Beach_Man2_Check", 1);
    // He idles for four times the length of the catch, whatever the idle clip's own length: a
    // catch of 2 seconds gives 8 of idling and a loop of 10.
    AddFisherman(FishManOnePos, {caught, {"Beach_Man1_Idle1", 4 * caught.Seconds}});
    AddFisherman(FishManSecondPos,
                 {check, act("Beach_Man2_Idle", 3), check, act("Beach_Man2_Idle", 2), act("Beach_Man2_Catch", 1)});
    Stage.AddFigure("Beach_Boat", FishingBoatPos);
    IsActive = true;
}

// The list must not be empty, as its first clip creates the figure. The steps hold only a
// reference to the man, so EndWith ties the endless loop to him.
void CutSceneFishMans::AddFisherman(Vec2 position, const std::vector<Act>& acts) {
    Animator& man = Stage.AddFigure(acts.front().Clip, position);
    Sequence day;
    for (const Act& act : acts) day.Call([&man, clip = act.Clip] { man.Play(clip); }).Wait(act.Seconds);
    day.Loop().EndWith(man);
}
