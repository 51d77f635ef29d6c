/*
 * Registers the tutorial windows' component types and gives test scripts their commands for
 * tutorials. Some commands change what `TutorialManager` answers, through its `Pretend()` record,
 * without running a step. Others let real tutorials begin, which means setting the doorkeeper
 * first and then loading the manager again. The questions and conditions read the state live from
 * the manager, the pointing finger from the scene, and the reported steps from a list that an
 * event subscription fills.
 */
#include "tutorial/tutorial_start.h"

#include <memory>
#include <vector>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/app/operations.h"
#include "engine/app/sight.h"
#include "engine/scene/template.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/scene/scene_navigator.h"
#include "start/entry_point.h"
#include "tutorial/engine/tutorial_timeline_controller.h"
#include "tutorial/tutorial_main_state.h"
#include "tutorial/windows/comics_panel.h"
#include "tutorial/windows/tutorial_drag_craft_window.h"
#include "tutorial/windows/tutorial_workers_limit_window.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/ui_system.h"

namespace {

/// A tutorial for test scripts that has a state, but no steps.
class PretendedTutorial final : public TutorialTimelineController<int> {
public:
    // The record is a member, so it lives as long as the tutorial that refers to it. The callbacks
    // are empty, so that a pretended tutorial neither saves anything nor becomes the manager's
    // current one.
    explicit PretendedTutorial(int state) {
        SetDependency(
            _record, [](ITutorialTimeline&) {}, [] {});
        SetState(state);
    }
    std::string_view GetName() const override { return "pretended"; }
    void Initialize() override {}

private:
    bool ImplementedStartCondition() const override { return false; }
    TutorialSaveData _record;
};

void AddPretences(Operations& operations) {
    // Without a step the state is 0: the game then believes that a tutorial is active, though
    // `IsInProgress()` is false. A real tutorial that is current takes precedence over the
    // pretended one in `Timeline()`.
    operations.AddAction("tutorial on|off [STEP]", [](const Words& words) {
        TutorialManager::Pretend().Timeline =
            words.Text(0) == "on" ? std::make_unique<PretendedTutorial>(words.Has(1) ? words.Int(1) : 0) : nullptr;
    });
    operations.AddAction("main-tutorial complete|incomplete", [](const Words& words) {
        // "complete" only lifts the pretence. It does not make a main tutorial count as complete
        // whose saved record says otherwise.
        TutorialManager::Pretend().IsMainIncomplete = words.Text(0) == "incomplete";
    });
}

bool IsFingerSeen() {
    const Object* hand = Sight::Find("fingerHand");
    // The two alphas multiply, so a finger that is still fading does not count: 1 and 0.95 give
    // 0.95 and pass, while 0.95 and 0.9 give 0.855 and fail. The hand needs an image of its own
    // and a canvas group above it.
    return hand && hand->Get<Image>()->Alpha() * hand->GetAbove<CanvasGroup>()->Alpha() > 0.9f;
}

void AddFollowing(Operations& operations) {
    // Shared by the event subscription, which writes it, and the question, which reads it. Both
    // outlive this function, so they hold the list jointly.
    const auto heard = std::make_shared<std::vector<int>>();
    operations.AddAction("tutorials all|small", [heard](const Words& words) {
        // The doorkeeper has to be set before the reload, because `PrepareRecord` asks it and
        // marks the tutorials that it turns away as completed.
        Doorkeeper::Get().Set({Unasked::SmallTutorial}, true);
        Doorkeeper::Get().Set({Unasked::MainTutorial}, words.Text(0) == "all");
        // Loads the tutorials' manager again, so that it follows the script's choice: it was first loaded before the
        // script's first line, and has stored nothing yet.
        SceneNavigator::StartCoroutine(EntryPoint::ReloadManager<TutorialManager>());
        EventListener::DataUpdate().Subscribe([heard](const EventData& event) {
            // Other kinds of events give null here and are skipped. The steps are kept as numbers
            // in the order in which they were reported.
            if (const auto* step = event.As<TutorialEventData>()) heard->push_back(int(step->State));
        });
    });
    operations.AddQuestion("tutorial", [heard] {
        const ITutorialTimeline* timeline = TutorialManager::Timeline();
        // With no tutorial the name is empty and the state is 0, so a script can tell this case
        // from a failed question.
        return Json{{"name", timeline ? timeline->GetName() : ""},
                    {"state", TutorialManager::StateIndex()},
                    {"finger", IsFingerSeen()},
                    {"heard", *heard}};
    });
    operations.AddCondition("tutorial STATE",
                            [](const Words& words) { return TutorialManager::StateIndex() == words.Int(0); });
    operations.AddCondition("finger", IsFingerSeen);
}

}  // namespace

void StartTutorial() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UiDragBlocker, TutorialDragCraftWindow>();
    types.Register<TutorialMessageWindow, TutorialMessagePanel>();
    types.Register<TutorialWorkersLimitWindow, TutorialWorkersLimitPanel>();
    types.Register<ComicsPanel, ComicsFrameElement>();

    Operations& operations = Operations::Get();
    AddPretences(operations);
    AddFollowing(operations);
    operations.AddAction("comic",
                         [] { Templates::Get().Create("parts/tutorial/comic", &UISystem::Canvas().GameObject()); });
    operations.AddQuestion("comic", [] {
        const auto* panel = UISystem::Canvas().GameObject().GetBelow<ComicsPanel>();
        // A frame's index counts from 0, so -1 is free to mean that no comic is on the canvas.
        return Json{{"frame", panel ? int(panel->CurrentStageIndex()) : -1}};
    });
}
