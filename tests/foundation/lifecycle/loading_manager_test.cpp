/*
 * Follows a load through its events: a stage begins, its sub-stages count up, the load finishes.
 * The fixture subscribes once and writes what it hears into one string, so both order and silence
 * can be checked. The load under way is shared by static calls, and progress reported before
 * StartLoading is not heard.
 */
#include "foundation/lifecycle/loading_manager.h"

#include <algorithm>

#include "content/content_manager.h"
#include "engine/scene/fixture.h"

class LoadingManagerTest : public SceneTest {
protected:
    LoadingManagerTest() {
        host.Start(manager.Load(GameState::LoadingFromStart));
        LoadingManager::OnIncrementProgress().Subscribe([this](LoadingStage& stage) { Note("begins", stage); });
        LoadingManager::OnIncrementSubProgress().Subscribe([this](LoadingStage& stage) { Note("at", stage); });
        LoadingManager::OnFinishLoading().Subscribe([this] { heard += "finished"; });
    }
    void Note(const char* what, const LoadingStage& stage) {
        heard += fmt::format("{} {}:{}/{}, ", what, int(stage.LoadingSourceId), stage.CurrentAmountOfSubStages,
                             stage.AmountOfSubStages);
    }
    LoadingManager manager;
    RoutineHost host;
    std::string heard;
};

TEST_F(LoadingManagerTest, CountsEachStageOnceAndNoFurtherThanItsEnd) {
    using enum LoadingStageType;
    LoadingManager::IncrementProgress({LoadGrid, 9});
    EXPECT_EQ(heard, "") << "no load runs";

    LoadingManager::StartLoading(GameState::TransitToNewWorld);
    LoadingManager::StartLoading(GameState::LoadFriendWorld);
    EXPECT_EQ(LoadingManager::GetStagesAmount(), 6) << "a load under way goes on";
    LoadingManager::IncrementProgress({LoadGrid, 2});
    LoadingManager::IncrementProgress({LoadGrid, 7});
    LoadingManager::IncrementSubProgress(LoadWorldManagers, 1);
    for (int i = 0; i < 5; ++i) LoadingManager::IncrementSubProgress(LoadGrid, 1);
    LoadingManager::FinishLoading();
    // LoadGrid prints as 4. Its second start with 7 and the step for LoadWorldManagers leave no
    // trace; of the five steps three are told, up to 3/2, and the other two are dropped.
    EXPECT_EQ(heard, "begins 4:0/2, at 4:1/2, at 4:2/2, at 4:3/2, finished");

    LoadingManager::StartLoading(GameState::ReloadWithNewSave);
    LoadingManager::IncrementProgress({LoadGrid, 2});
    LoadingManager::FinishLoading();
    // Subscriptions do not outlive their load: the second one adds neither a stage nor another
    // "finished".
    EXPECT_TRUE(heard.ends_with("finished") && heard.find("finished") == heard.rfind("finished"))
        << "the next load's screen subscribes anew";
}
