#pragma once
#include <functional>

struct QuestDataItem;

/// All that the rules of quests ask of the screen.
namespace QuestWindows {

/// Otherwise finished quests wait.
bool AreWelcome();
void AskForRating();
void ShowDialog(const QuestDataItem& quest, std::function<void()> onHeard = {});
/// Its button finishes the quest.
void ShowReward(int questId);
/// That window is open or waits.
bool IsRewardOffered(int questId);
/// Takes back the windows that were asked for, open or waiting.
void DropAll();

void RefreshQuestButton();
/// Elements of the main screen have been switched on.
void RefreshMainScreen();

}  // namespace QuestWindows
