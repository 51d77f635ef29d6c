#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Where the running tutorial stands.
struct TutorialTimeline {
    int StateIndex() const { return 0; }
};

/// Leads new players through their first minutes. While a tutorial runs, much of the game waits. There is none yet.
// TODO: tutorial: its steps, and what waits for them.
class TutorialManager final : public Representative<TutorialManager>, public IManager {
public:
    static bool IsTutorialActive() { return false; }
    static bool IsMainTutorialComplete() { return true; }
    static TutorialTimeline Timeline() { return {}; }

    Routine Load(GameState state) override;
};
