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
/// Builds the main screen anew, so that it shows the elements that a quest has switched on.
void RefreshMainScreen();

}  // namespace QuestWindows
