#pragma once
#include "tutorial/engine/tutorial_timeline_controller.h"
#include "tutorial/tutorial_main_state.h"

/// The main tutorial, a new player's first minutes: crafting, upgrading, building and quests. It has no checkpoints;
/// players who leave it begin again, in a new city.
class TutorialTimeLineV3Controller final : public TutorialTimelineController<TutorialMainStateV3> {
public:
    std::string_view GetName() const override { return TutorialNames::Main; }
    bool RunOnStart() const override { return true; }
    void Initialize() override;

    /// Switches on the parts of the main screen that wait for the end of the main tutorial.
    static void UnlockInterface();
    /// Runs in the main tutorial's last state: unlocks the game and saves the city, which the player keeps from now on.
    static void WrapUp(TutorialSteps& steps);

private:
    bool ImplementedStartCondition() const override { return true; }
    int FirstState() const override { return int(TutorialMainStateV3::ShowDialogZizizWithId2); }
    void SendStatistic(TutorialMainStateV3 state) const override { TutorialManager::SendFirstStartStatistics(state); }
};
