/*
 * Times the drawing list, the full render frame and the picking of one crowded scene. Town holds
 * the engine's parts and fills the scene with overlapping sprites that have colliders. Two
 * benchmarks let the walkers move and then either collect the sprites into a list or run the
 * renderer's whole frame, so their difference is the share of the drawing itself. The third leaves
 * the town still and asks which colliders lie under a moving point.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/app/drawing_surface.h"
#include "engine/core/clock.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/render/renderer.h"
#include "engine/scene/picking.h"
#include "engine/scene/scene.h"

namespace {

/// A town of 3,000 buildings in overlap, of which a phone's screen shows a good part, and 300 walkers.
struct Town {
    Town() {
        // Sixty columns from x -30 to 29 and fifty rows from y -12 to 12.5. Rows are half a unit
        // apart and the buildings 0.7 in scale, hence the overlap.
        for (int i = 0; i < 3000; ++i) Add({float(i % 60) - 30, float(i / 60) / 2 - 12}, 0.7f);
        for (int i = 0; i < 300; ++i) walkers.push_back(&Add({float(i % 20) - 10, float(i / 20) / 2 - 4}, 0.2f));
        camera.Size = 13;
    }
    SpriteRenderer& Add(Vec2 at, float size) {
        Object& object = scene.Create("sprite");
        object.Layer = Layers::Unit;
        object.SetPosition(at);
        object.SetScale(size);
        auto& shown = object.Add<SpriteRenderer>();
        shown.SetSprite(&atlases.White());
        // The lower on the screen, the greater the order: y -12 gives 120 and y 12.5 gives -125.
        shown.SetSorting(SortingLayers::Unit, int(-at.y * 10));
        object.Add<PolygonCollider>().Paths = {
            {{-0.5f, -0.2f}, {0, -0.5f}, {0.5f, -0.2f}, {0.5f, 0.4f}, {0, 0.6f}, {-0.5f, 0.4f}}};
        return shown;
    }
    void Walk() {
        step += 0.01f;
        for (SpriteRenderer* walker : walkers) {
            Object& object = walker->GetObject();
            object.SetPosition(object.Position() + Vec2(0.01f, 0.005f * std::sin(step)));
            // The depth has to follow the new y, or a walker would keep the place in the order
            // that it had before the move.
            walker->SetSortingDepth(-object.Position().y);
        }
    }

    DrawingSurface window{DrawingSurface::Kind::OffScreen, "benchmark", {1280, 720}};
    Clock clock;
    Routines routines;
    Renderer renderer{{1280, 720}};
    Materials materials;
    Atlases atlases;
    Picking picking;
    Scene scene;
    // Members are made in the order of their declaration, so the camera must stay below the scene
    // that creates it.
    Camera& camera = scene.Create("camera").Add<Camera>();
    std::vector<SpriteRenderer*> walkers;
    float step = 0;
};

/// The game's own work for a frame: moving, sorting, culling, and making the list for the device.
void TownFrame(benchmark::State& state) {
    Town town;
    DrawList list;
    for (auto _ : state) {
        town.Walk();
        town.renderer.Collect(town.camera, town.camera.Mask, list);
    }
    // A sprite here is a quad of four vertices.
    state.counters["sprites"] = double(list.Vertices().size()) / 4;
}
BENCHMARK(TownFrame)->Unit(benchmark::kMicrosecond);

/// The same with the device's share, which a machine without one does on its processor.
void TownFrameDrawn(benchmark::State& state) {
    Town town;
    for (auto _ : state) {
        town.Walk();
        town.renderer.Frame();
    }
    state.counters["drawCalls"] = town.renderer.LastFrame().drawCalls;
}
BENCHMARK(TownFrameDrawn)->Unit(benchmark::kMicrosecond);

void TapOnTown(benchmark::State& state) {
    Town town;
    std::vector<Picking::Hit> hits;
    float x = 0;
    for (auto _ : state) {
        // The point goes from the origin to the right and up in steps of 0.1, and starts again at
        // 0 once x has passed 5.
        x = x > 5 ? 0 : x + 0.1f;
        town.picking.At({x, x / 2}, Layers::Mask(Layers::Unit), hits);
    }
    state.counters["hits"] = double(hits.size());
}
BENCHMARK(TapOnTown)->Unit(benchmark::kMicrosecond);

}  // namespace
