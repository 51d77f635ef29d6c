#pragma once
#include <string_view>

#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Where the running tutorial stands.
struct TutorialTimeline {
    int Step = 0;
    int StateIndex() const { return Step; }
};

/// Leads new players through their first minutes. While a tutorial runs, much of the game waits. There is none yet, so
/// only drives set its state.
// TODO: tutorial: its steps, and what waits for them.
class TutorialManager final : public Representative<TutorialManager>, public IManager {
public:
    struct State {
        bool IsActive = false, IsMainComplete = true;
        TutorialTimeline Timeline;
    };

    static bool IsTutorialActive() { return Current().IsActive; }
    static bool IsMainTutorialComplete() { return Current().IsMainComplete; }
    static TutorialTimeline Timeline() { return Current().Timeline; }
    static int StateIndex() { return Timeline().StateIndex(); }
    /// Whether the small tutorial of that name would start now, and starting it. There are none yet.
    static bool TutorialStartCondition(std::string_view /*name*/) { return false; }
    static bool TryStartTimeline(std::string_view name) { return TutorialStartCondition(name); }
    static State& ChangeState() { return Instance()->_state; }

    Routine Load(GameState state) override;

private:
    static State Current() { return Instance() ? Instance()->_state : State(); }

    State _state;
};
