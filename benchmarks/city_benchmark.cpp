/*
 * Times a city of up to 1,500 units: loading it anew, panning over it, one busy frame with
 * traffic, and a search for one kind of building. The first three hand over their own processor
 * times, the search leaves timing to the library. Where drawing matters, the time is the frame's
 * own work plus the collecting of sprites into a list, which `Cost::Seconds` leaves out.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>

#include "engine/core/allocations.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "grown_city.h"
#include "interaction/interaction_system.h"
#include "measured_game.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/cars/cars_spawn_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "units/units_manager.h"

namespace {

// The time is the sum of the frames' work during the reload, not the time on the wall. The live
// clock lets long work be cut into frames, so the longest of them, over all iterations, says how
// badly the picture would stall.
void LoadCity(benchmark::State& state) {
    MeasuredGame city(Clock::Kind::Live);
    city.Fill(1500);
    double longest = 0;
    for (auto _ : state) {
        const MeasuredGame::Load load = city.Reload();
        state.SetIterationTime(load.Seconds);
        longest = std::max(longest, load.LongestFrame);
    }
    state.counters["units"] = double(UnitsManager::GetMany.All().size());
    state.counters["longestFrameMs"] = longest * 1000;
}
BENCHMARK(LoadCity)->Unit(benchmark::kMillisecond)->Iterations(3)->UseManualTime();

/// From one end of the city to the other, from as high as the player can go.
void PanOverCity(benchmark::State& state) {
    MeasuredGame city;
    city.Fill(1500);
    Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    camera.Size = 8;
    const Vec2 middle = camera.GetObject().Position();
    DrawList list;
    int allocating = 0;  // frames: each second's tick may, but not the others
    float way = 0;
    for (auto _ : state) {
        // At 0.01 a frame, 300 frames reach 3 radians, nearly half an ellipse: x swings 8 to the
        // right of the middle and almost back, y goes from 4 above to 4 below.
        way += 0.01f;
        camera.GetObject().SetPosition(middle + Vec2(8 * std::sin(way), 4 * std::cos(way)));
        const MeasuredGame::Cost cost = city.Frame();
        // `Frame` has counted its own requests, so this second count covers only the collecting.
        // The sum below is compared with zero and adds one per frame, however many requests there
        // were.
        const std::size_t before = Allocations();
        const double start = MeasuredGame::ProcessorSeconds();
        Renderer::Get().Collect(camera, camera.Mask, list);
        state.SetIterationTime(cost.Seconds + MeasuredGame::ProcessorSeconds() - start);
        allocating += cost.Allocations + Allocations() - before > 0;
    }
    state.counters["allocatingFrames"] = allocating;
    // A sprite has four corners, so 4,000 vertices are 1,000 sprites. The list is that of the last
    // frame.
    state.counters["sprites"] = double(list.Vertices().size()) / 4;
}
BENCHMARK(PanOverCity)->Unit(benchmark::kMicrosecond)->Iterations(300)->UseManualTime();

/// All at once, under the main screen with its icons: under 2 ms, in at most 20 draw calls.
void FrameOfGrownCity(benchmark::State& state) {
    MeasuredGame city;
    city.Play(
        "do gifts quiet ; do quests quiet ; do offers quiet ; do give 2 20000 ; do recalculate-levels ; do element "
        "TransformButton on ; do element StockButton on ; "
        "do element FriendButton on ; do element MapButton on ; do element NavigationButton on");
    // The order matters: roads destroy what stands in their way, so cottages come after them, and
    // the trees come last because `Fill` skips occupied cells.
    GrownCity::LayRoads(600);
    GrownCity::BuildCottages(100);
    city.Fill(1500);
    // Asks for 150 cars and 400 citizens in all, three and eight a round. The counters at the end
    // tell how many are really about.
    for (int i = 0; i < 50; ++i)
        city.Play("do cars car_red car_van scooter_red ; do citizens 1101 1102 1103 1104 1105 1106 1109 1114");
    city.Play("wait 10");

    // Gathered once, outside the timing. The pointers are used in every iteration, so no camera
    // may be destroyed meanwhile.
    std::vector<const Camera*> cameras;
    for (const auto& root : Scene::Get().Roots())
        for (const Camera* camera : root->AllBelow<Camera>()) cameras.push_back(camera);
    DrawList list;
    double collecting = 0, longest = 0;
    for (auto _ : state) {
        const MeasuredGame::Cost cost = city.Frame();
        const double start = MeasuredGame::ProcessorSeconds();
        for (const Camera* camera : cameras) Renderer::Get().Collect(*camera, camera->Mask, list);
        const double drawing = MeasuredGame::ProcessorSeconds() - start;
        state.SetIterationTime(cost.Seconds + drawing);
        collecting += drawing;
        longest = std::max(longest, cost.Seconds + drawing);
    }
    // The loop only collects lists, so one frame is drawn here, untimed, for the renderer to have
    // draw calls to report.
    Renderer::Get().Frame();
    const Units units = UnitsManager::GetMany.All();
    state.counters["drawCalls"] = Renderer::Get().LastFrame().drawCalls;
    // An average, beside the longest frame below: 0.3 seconds over 600 frames are 0.5 ms.
    state.counters["collectingMs"] = collecting * 1000 / double(state.iterations());
    state.counters["longestMs"] = longest * 1000;
    state.counters["units"] = double(units.size());
    state.counters["processes"] = double(std::ranges::count_if(units, &UnitBase::IsProcess));
    state.counters["roadTiles"] = double(UnitsManager::GetRoad.All().size());
    state.counters["cars"] = double(CarsCitizenMoveManager::CarSpawnSystem().SpawnedCars().size());
    state.counters["citizens"] = double(CarsCitizenMoveManager::CitizenSpawnedSystem().SpawnedCitizen().size());
}
BENCHMARK(FrameOfGrownCity)->Unit(benchmark::kMillisecond)->Iterations(600)->UseManualTime();

/// One kind of building among few or many others.
void FindUnitsOfAKind(benchmark::State& state) {
    constexpr int CityHall = 302;
    MeasuredGame city;
    city.Fill(int(state.range(0)));
    for (auto _ : state) benchmark::DoNotOptimize(UnitsManager::GetMany.BySid(CityHall));
}
// With 0 nothing is planted, so the search runs among a new player's own units.
BENCHMARK(FindUnitsOfAKind)->Arg(0)->Arg(1500);

}  // namespace
