#pragma once
#include "legacy/tutorial_v2/tutorial_main_state.h"
#include "tutorial/engine/tutorial_timeline_controller.h"

/// The older way through a new player's first minutes, twice as long as the current one, whose steps and place it
/// takes. No player meets it: `AppConfigRoot::IsOlderTutorial` is only on in a content of its own, which has the start
/// city and the quests that it speaks of.
class TutorialTimeLineV2Controller final : public TutorialTimelineController<TutorialMainState> {
public:
    std::string_view GetName() const override { return TutorialNames::Main; }
    bool RunOnStart() const override { return true; }
    void Initialize() override;
    void NextStep() override;

    /// A step that no state takes at present: once a field's crop can be seen growing, it is ripe.
    static void WaitForAnimationUpload(TutorialSteps& steps);

private:
    bool ImplementedStartCondition() const override { return true; }
    int FirstState() const override { return int(TutorialMainState::TutorialSkip); }
};
