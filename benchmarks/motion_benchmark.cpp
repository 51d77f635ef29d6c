/*
 * Measures the engine's moving parts without the game: tweens, animated sprites and particles,
 * each on a small stage with its own clock and scene. A warm-up comes before every count of
 * allocations, so the counters show what a steady frame asks for, summed over all iterations.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/app/drawing_surface.h"
#include "engine/assets/files.h"
#include "engine/core/allocations.h"
#include "engine/core/clock.h"
#include "engine/motion/animator.h"
#include "engine/motion/motion.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "support/temporary_folder.h"

namespace {

struct Stage {
    Clock clock;
    Routines routines;
    Scene scene;
    Motion motion;

    void Run(benchmark::State& state) {
        // 200 frames are 3.3 seconds on the stage's clock, enough for a tween of 2 seconds to
        // arrive and turn back once before the counting starts.
        for (int i = 0; i < 200; ++i) Frame();
        const std::size_t before = Allocations();
        for (auto _ : state) Frame();
        state.counters["allocations"] = double(Allocations() - before);
    }
    void Frame() {
        // A fixed step, so that every run moves alike however fast the machine is. The clock goes
        // first, since the motion after it depends on the time.
        clock.Advance(1.0 / 60);
        motion.Step();
        scene.LateUpdate();
    }
};

/// 10,000 tweens, each on an object of its own.
void RunningTweens(benchmark::State& state) {
    // The tweens loop there and back, so none ends and the load stays the same for as long as the
    // benchmark runs.
    Stage stage;
    for (int i = 0; i < 10000; ++i)
        Motion::Play(MoveTo(stage.scene.Create("moved"), {float(i), 5}, 2)).Loop(Repeat::ThereAndBack);
    stage.Run(state);
}
BENCHMARK(RunningTweens)->Unit(benchmark::kMillisecond);

// What sprites need in order to exist: a window, a renderer and the stores for pictures. Members
// are made from top to bottom, the window before the renderer. The benchmarks make this before
// their `Stage`, so the scene's objects are gone before the pictures are.
struct Pictures {
    Pictures() {
        // A picture lasts 0.1 seconds, so at 60 frames a second it changes every sixth frame and
        // the clip repeats after 24.
        folder.Write(
            "animations/walker.json",
            R"({"name": "walker", "clips": [{"name": "walk", "loop": true, "frameSeconds": 0.1, "frames": ["white", "white", "white", "white"]}]})");
        files.AddFolder(folder.Path());
    }
    const TemporaryFolder folder;
    DrawingSurface window{DrawingSurface::Kind::OffScreen, "benchmark", {64, 64}};
    Files files;
    Renderer renderer{{64, 64}};
    Atlases atlases;
    Animations animations;
    ParticleEffects effects;
};

void Walkers(benchmark::State& state) {
    Pictures pictures;
    Stage stage;
    for (int i = 0; i < 300; ++i) {
        Object& walker = stage.scene.Create("walker");
        walker.Add<SpriteRenderer>();
        walker.Add<Animator>().SetController("walker");
    }
    stage.Run(state);
}
BENCHMARK(Walkers)->Unit(benchmark::kMicrosecond);

/// 2,000 particles, moved and drawn into a list.
void Particles(benchmark::State& state) {
    Pictures pictures;
    Stage stage;
    auto& system = stage.scene.Create("confetti").Add<ParticleSystem>();
    system.Effect.Sprites = {"white"};
    system.Effect.Most = 2000;
    system.Effect.Rate = 2100;
    system.Effect.Loops = true;
    system.Play();
    DrawList list;
    // The list is cleared, not made anew, so it can reach its full size here. Without the clearing
    // it would grow with every frame.
    for (int i = 0; i < 100; ++i) stage.Frame(), list.Clear(), system.Draw(list);
    const std::size_t before = Allocations();
    for (auto _ : state) {
        stage.Frame();
        list.Clear();
        system.Draw(list);
    }
    state.counters["allocations"] = double(Allocations() - before);
    state.counters["particles"] = system.Count();
}
BENCHMARK(Particles)->Unit(benchmark::kMicrosecond);

}  // namespace
