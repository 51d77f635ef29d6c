#pragma once
#include <functional>

struct QuestDataItem;

/// All that the rules of quests do on the screen.
namespace QuestWindows {

/// Whether the windows of quests may come now. Otherwise finished quests wait.
bool AreWelcome();
void AskForRating();
void ShowDialog(const QuestDataItem& quest, std::function<void()> onHeard = {});
/// Asks for the quest's reward window, whose button finishes the quest.
void ShowReward(int questId);
/// Whether the quest's reward window is open or waits for its turn.
bool IsRewardOffered(int questId);
/// Takes back the windows of quests that were asked for, open or waiting.
void DropAll();

void RefreshQuestButton();
/// Shows the elements of the main screen that were switched on since.
void RefreshMainScreen();

}  // namespace QuestWindows
