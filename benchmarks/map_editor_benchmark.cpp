/*
 * Times painting in the map editor with the mouse button held down while the pointer moves on each
 * frame. The time is the game's frame plus the collecting of the map's sprites.
 */
#include <benchmark/benchmark.h>

#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "interaction/interaction_system.h"
#include "measured_game.h"
#include "server/configuration/tool_choice.h"

namespace {

/// The largest brush over a whole matrix, from as high as the player can go.
void PaintMap(benchmark::State& state) {
    // The editor gets a copy of the worlds and saves as its source, so that painting leaves the
    // project's own content alone.
    const TemporaryFolder sources;
    for (const char* part : {"worlds", "saves"})
        std::filesystem::copy(std::filesystem::path("content") / part, sources / part,
                              std::filesystem::copy_options::recursive);
    // Filled in before the game is made, because the game loads at once in its constructor.
    ToolChoice tools;
    tools.IsMapEditor = true;
    tools.Source = sources.Path().string();
    MeasuredGame game;
    game.Play(
        "wait 1 ; tap data/loadMatrix ; key-down \"Left Shift\" ; wheel 640 300 19 ; key-up \"Left Shift\" ; wait 0.2");
    Camera& camera = *InteractionSystem::CameraControl().GetCamera();
    camera.Size = 8;
    Input::Get().SetKey(Key::MouseRight, true);
    DrawList list;
    int frame = 0;
    for (auto _ : state) {
        // One pixel further each frame, so the brush keeps meeting new places: x runs from 501 to
        // 799, jumps back to 500 and starts over.
        Input::Get().PointAt({float(500 + ++frame % 300), 360});
        const MeasuredGame::Cost cost = game.Frame();
        const double start = MeasuredGame::ProcessorSeconds();
        Renderer::Get().Collect(camera, camera.Mask, list);
        state.SetIterationTime(cost.Seconds + MeasuredGame::ProcessorSeconds() - start);
    }
    state.counters["vertices"] = double(list.Vertices().size());
}
BENCHMARK(PaintMap)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
