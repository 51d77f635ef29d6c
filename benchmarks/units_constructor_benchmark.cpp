/*
 * Measures the units constructor, a tool that runs on the game's engine, with long lists and with
 * a dragged element. MeasuredConstructor starts it in a temporary folder, taps its way to the
 * assembly section, and offers scripted steps and timed frames. The list benchmark reports the
 * worst frame while rows are built and filtered; the drag benchmark lifts one element and times a
 * frame for each move of the pointer, and fails if the element stayed where it was.
 */
#include <benchmark/benchmark.h>

#include <sstream>

#include "engine/app/drive.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/picking.h"
#include "foundation/scene/coroutine_hosts.h"
#include "measured_game.h"
#include "server/configuration/tool_choice.h"
#include "tools/units_constructor/assembly/assembly_section.h"

using namespace UnitsConstructor;

namespace {

constexpr std::size_t Many = 2000;

/// The units constructor with its assembly section open.
class MeasuredConstructor {
public:
    /// A stepped clock stands still during a frame, so only the machine's cuts long work into several.
    explicit MeasuredConstructor(Clock::Kind clock) : _game(MeasuredGame::OptionsWith(clock, _folder.Path())) {
        while (Scene::Get().Find("introductory/step")->Get<Label>()->Text() != "Press to start") Frame();
        // The section is ready for use only when it is shown and the awaiting object has gone, so
        // the constructor returns after both.
        Play("tap introductory/start ; tap menu/assemblyButton ; wait shown assembly ; wait gone awaiting");
    }
    void Play(const std::string& steps) {
        std::istringstream script(steps);
        std::ostringstream printed, complaint;
        // A step that fails ends the benchmark with the script's own complaint, rather than
        // letting it measure the wrong screen.
        if (Drive(_game.App(), printed, complaint).Play(script) != 0) throw std::runtime_error(complaint.str());
    }
    double Frame() {
        const double start = MeasuredGame::ProcessorSeconds();
        _game.App().Frame();
        return MeasuredGame::ProcessorSeconds() - start;
    }
    /// Of the frames until the work has ended and its rows are laid out.
    double LongestFrame(const RoutineHandle& work) {
        // Counts three frames from the one in which the work was first seen to have ended. If it
        // ends in the fifth frame, seven are measured; if it had ended before the call, three are.
        double longest = 0;
        for (int after = 0; after < 3; after += !work.IsRunning()) longest = std::max(longest, Frame());
        return longest;
    }

private:
    // Made before the game and destroyed after it, as it is declared above it, so the choice is in
    // place when the game starts.
    struct Choice : ToolChoice {
        Choice() {
            IsConstructor = true;
            Source = "content";  // nothing is written without the serialize section
        }
    };
    const TemporaryFolder _folder;
    Choice _choice;
    RunningGame _game;
};

/// The longest frame while lists of two thousand rows are built, and while a search goes through them.
void LongConstructorLists(benchmark::State& state) {
    MeasuredConstructor tool(Clock::Kind::Live);
    UnitViewPanel& units = *Scene::Get().FindComponent<UnitViewPanel>();
    AnimationsPanel& animations = *Scene::Get().FindComponent<AnimationsPanel>();
    // Sized once and never grown: the parameters below keep pointers to these elements, which a
    // reallocation would leave dangling.
    std::vector<ViewUnitData> catalogue(Many);
    std::vector<UConstructorAnimationData> records(Many);
    UnitViewPanel::InitParams params;
    for (std::size_t i = 0; i < Many; ++i) {
        catalogue[i].Sid = int(10000 + i);
        catalogue[i].Title = "Building " + std::to_string(i);
        params.Items.push_back(&catalogue[i]);
        records[i].Name = "Animation_" + std::to_string(i);
        records[i].PreviewSprite = Atlases::Get().Find("hammer");
    }
    double built = 0, filtered = 0;
    for (auto _ : state) {
        // The call to Initialize returns before the first frame is timed; what is measured is the
        // frames in which its routine goes on.
        built = std::max(built, tool.LongestFrame(units.Initialize(params)));
        built = std::max(built, tool.LongestFrame(animations.Init(records, [](AnimationGroupItem::Params) {})));
        filtered = std::max(filtered, tool.LongestFrame(units.ShowAll()));
        filtered = std::max(filtered, tool.LongestFrame(animations.ShowAll()));
        // The worst of the four pieces of work is the result, while the counters below tell
        // building and filtering apart.
        state.SetIterationTime(std::max(built, filtered));
    }
    state.counters["buildingMs"] = built * 1000;
    state.counters["filteringMs"] = filtered * 1000;
}
BENCHMARK(LongConstructorLists)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();

/// One of fifty elements follows the mouse.
void DragConstructorElement(benchmark::State& state) {
    MeasuredConstructor tool(Clock::Kind::Stepped);
    tool.Play("tap units/search ; type 703 ; wait 0.1 ; tap assembly/units/list/unit ; wait 1");
    std::vector<ElementData> elements(50);
    for (std::size_t i = 0; i < elements.size(); ++i) {
        elements[i].Name = "Worker_Saw_01";
        // Five rows of ten: x runs from -1 to 0.8 and y from 0 down to -0.8.
        elements[i].Coords = Vec2(float(i % 10) * 0.2f - 1, float(i / 10) * -0.2f);
    }
    Composition& composition = *Scene::Get().FindComponent<Composition>();
    composition.AddElements(elements);
    tool.Play("wait 0.2");
    // The last child is taken for the last of the added elements; the check at the end compares it
    // with the last entry of the list.
    const auto& last = *composition.Group().GetObject().Children().back()->Get<UConstructorCompositionElement>();
    const Camera& camera = *Scene::Get().Find("stageCamera")->Get<Camera>();
    // The press has to hit the element's collider, so its centre is turned into a point on the
    // screen.
    const Vec2 from = camera.WorldToScreen(last.Get<PolygonCollider>()->Bounds().Center());
    Input::Get().Press(0, from);
    // Lets the tool take in the press at its starting point before the first move arrives.
    tool.Frame();
    int step = 0;
    for (auto _ : state) {
        // Moves right by 2 a frame up to 198, then jumps back to the start at each hundredth step.
        Input::Get().Move(0, from + Vec2(float(++step % 100) * 2, 0));
        state.SetIterationTime(tool.Frame());
    }
    // The 350 iterations end at step 50 of a round, 100 to the right of the start. A multiple of
    // 100 would end at the start, where a dragged element could not be told from one left alone.
    if (!last.IsActiveElement() || last.CompositionElementData.Coords.x == elements.back().Coords.x)
        state.SkipWithError("the element was not dragged");
}
BENCHMARK(DragConstructorElement)->Unit(benchmark::kMillisecond)->Iterations(350)->UseManualTime();

}  // namespace
