/*
 * Measures the interface by itself, without the game: opening a window, a frame in which nothing
 * changes, and a frame in which one part turns. The templates of a window and a main screen are
 * put together as text from parts of the kit. Interface holds the engine's parts, loads atlases
 * and creates the root screen; its Frame goes through one step of input, scene and routines, and
 * then draws the canvas into a list. The benchmarks create templates below that screen and call
 * Frame.
 */
#include <benchmark/benchmark.h>

#include "engine/app/drawing_surface.h"
#include "engine/assets/files.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/render/register.h"
#include "engine/render/renderer.h"
#include "engine/render/text.h"
#include "engine/scene/template.h"
#include "engine/ui/canvases.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "engine/ui/ui.h"

namespace {

struct Content : Files {
    Content() { AddFolder("build/content"); }
};

/// So many parts of the kit, one after another.
std::string Parts(int count, const std::string& part) {
    std::string parts;
    for (int i = 0; i < count; ++i) parts += (i > 0 ? ", " : "") + part;
    return parts;
}

/// Cards over a long list, each row with a button.
const std::string Window =
    R"({ "use": "kit/window", "#title": { "Label": { "text": "Old Mill Bakery" } }, "#content": { "children": [
    { "anchor": "stretch top", "size": [0, 306], "HorizontalGroup": { "spacing": 24 }, "children": [ )" +
    Parts(
        4,
        R"({ "use": "kit/card", "#icon": { "Image": { "sprite": "bread" } }, "#title": { "Label": { "text": "Bread" } } })") +
    R"( ] }, { "use": "kit/list", "anchor": "stretch", "inset": [0, 320, 0, 0], "#rows": { "children": [ )" +
    Parts(
        30,
        R"({ "use": "kit/row", "#icon": { "Image": { "sprite": "milk" } }, "#title": { "Label": { "text": "The school" } },
        "#text": { "Label": { "text": "7 <sprite=milk> for 119 <sprite=coin>" } }, "children": [ { "use": "kit/button_green", "anchor": "right", "size": [210, 81], "#label": { "Label": { "text": "Deliver", "size": 35 } } } ] })") +
    " ] } } ] } }";

/// Counters above, buttons below.
const std::string MainScreen =
    R"({ "anchor": "stretch", "SafeArea": {}, "children": [
    { "anchor": "top", "size": [1260, 60], "HorizontalGroup": { "spacing": 69 }, "children": [ )" +
    Parts(
        4,
        R"({ "use": "kit/counter", "#icon": { "Image": { "sprite": "coin" } }, "#label": { "Label": { "text": "24 350" } } })") +
    R"( ] }, { "anchor": "bottom", "size": [1260, 180], "HorizontalGroup": { "spacing": 30 }, "children": [ )" +
    Parts(
        6,
        R"({ "name": "button", "use": "kit/button_round", "#icon": { "Image": { "sprite": "hammer" } }, "#label": { "Label": { "text": "Build" } } })") +
    " ] } ] }";

/// A window over a main screen, made of the content that `./play` has built.
struct Interface {
    Interface() {
        // The component types have to be known and the atlases loaded before the first template is
        // created, as templates name both components and sprites.
        RegisterRenderComponents(types);
        RegisterInterfaceComponents(types);
        for (const char* atlas : {"interface", "icons_(IC)"}) atlases.Load(atlas);
        screen = templates.Create("kit/screen");
    }
    void Frame() {
        // A fixed sixtieth of a second, however long the frame really took, so that runs are
        // alike.
        clock.Advance(1.0 / 60);
        input.Step();
        pointers.Step();
        scene.Update();
        routines.Step();
        scene.LateUpdate();
        // Objects destroyed during the frame are cleared away before the drawing.
        scene.Sweep();
        // The list is used again for the next frame; without this it would keep the last frame's
        // content. It is filled here but not handed to the renderer, so the device has no part in
        // the measured time.
        list.Clear();
        screen->Get<Canvas>()->Draw(list);
    }

    DrawingSurface window{DrawingSurface::Kind::OffScreen, "benchmark", {1280, 720}};
    Clock clock;
    Content files;
    Input input;
    ComponentTypes types;
    Routines routines;
    Renderer renderer{{1280, 720}};
    Materials materials;
    Atlases atlases;
    Fonts fonts;
    Canvases canvases{{1280, 720}};
    Pointers pointers;
    Scene scene;
    // The two texts above answer to names of their own; other names, such as kit/window, are read
    // from the content folder. The function reaches them through this object, so an Interface must
    // not be moved.
    Templates templates{[this](std::string_view name) -> std::optional<std::string> {
        if (name == "window") return Window;
        if (name == "main_screen") return MainScreen;
        return files.Read("templates/" + std::string(name) + ".json");
    }};
    Object* screen = nullptr;
    DrawList list;
};

// Counts the object itself too: one without children gives 1.
int CountBelow(const Object& object) {
    int count = 1;
    for (const auto& child : object.Children()) count += CountBelow(*child);
    return count;
}

/// Made from its template, laid out and drawn for the first time.
void OpenWindow(benchmark::State& state) {
    Interface all;
    int objects = 0;
    for (auto _ : state) {
        Object* window = all.templates.Create("window", all.screen);
        all.Frame();
        // Counting and clearing away are not part of opening. The window must be gone before the
        // next iteration, or windows would pile up on the screen and make later frames dearer.
        state.PauseTiming();
        objects = CountBelow(*window);
        window->Destroy();
        all.scene.Sweep();
        state.ResumeTiming();
    }
    state.counters["objects"] = objects;
    // As an inverted rate this is time divided by value, scaled to 200 objects. With 100
    // iterations of 400 objects in one second the value is 200, which gives 5 ms.
    state.counters["time for 200"] = benchmark::Counter(double(state.iterations()) * objects / 200,
                                                        benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(OpenWindow)->Unit(benchmark::kMillisecond);

/// Nothing has changed since the last frame.
void StillInterface(benchmark::State& state) {
    Interface all;
    all.templates.Create("main_screen", all.screen);
    all.templates.Create("window", all.screen);
    // The first layout and drawing happen here, outside the loop, so that the loop meets an
    // interface that has already been drawn.
    all.Frame();
    for (auto _ : state) all.Frame();
    state.counters["redraws"] = all.screen->Get<Canvas>()->RedrawCount();
}
BENCHMARK(StillInterface)->Unit(benchmark::kMicrosecond);

/// One part moves and one number counts; nothing else is laid out or shaped again.
void MovingPart(benchmark::State& state) {
    Interface all;
    Object& main = *all.templates.Create("main_screen", all.screen);
    all.templates.Create("window", all.screen);
    // Six buttons of the main screen bear this name; a single one is turned.
    Object& part = *main.Find("button");
    float angle = 0;
    for (auto _ : state) {
        part.SetRotation(angle += 1);
        all.Frame();
    }
}
BENCHMARK(MovingPart)->Unit(benchmark::kMicrosecond);

}  // namespace
