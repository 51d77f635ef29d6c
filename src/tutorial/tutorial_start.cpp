#include "tutorial/tutorial_start.h"

#include "engine/app/operations.h"
#include "tutorial/tutorial_manager.h"

void StartTutorial() {
    Operations& operations = Operations::Get();
    operations.AddAction("tutorial on|off [STEP]", [](const Words& words) {
        TutorialManager::State& state = TutorialManager::ChangeState();
        state.IsActive = words.Text(0) == "on";
        state.Timeline.Step = words.Has(1) ? words.Int(1) : 0;
    });
    operations.AddAction("main-tutorial complete|incomplete", [](const Words& words) {
        TutorialManager::ChangeState().IsMainComplete = words.Text(0) == "complete";
    });
}
