#pragma once
#include "tutorial/engine/tutorial_timeline_controller.h"
#include "tutorial/tutorial_main_state.h"

/// A new player's first minutes: crafting, upgrading, building and quests. It has no checkpoints; whoever leaves it
/// begins again, in a new city.
class TutorialTimeLineV3Controller final : public TutorialTimelineController<TutorialMainStateV3> {
public:
    std::string_view GetName() const override { return TutorialNames::Main; }
    bool RunOnStart() const override { return true; }
    void Initialize() override;

    /// Switches on the parts of the main screen that wait for its end.
    static void UnlockInterface();
    /// Its last state: the city is the player's.
    static void WrapUp(TutorialSteps& steps);

private:
    bool ImplementedStartCondition() const override { return true; }
    int FirstState() const override { return int(TutorialMainStateV3::ShowDialogZizizWithId2); }
    void SendStatistic(TutorialMainStateV3 state) const override { TutorialManager::SendFirstStartStatistics(state); }
};
