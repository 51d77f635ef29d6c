#pragma once
#include <functional>

struct QuestDataItem;

/// What quests show on the screen: their dialogs, reward windows and button.
namespace QuestWindows {

/// Whether quests may open their windows now. If not, finished quests wait.
bool AreWelcome();
void AskForRating();
void ShowDialog(const QuestDataItem& quest, std::function<void()> onHeard = {});
/// Asks for the quest's reward window, whose button finishes the quest.
void ShowReward(int questId);
/// Whether the quest's reward window is open or waits for its turn.
bool IsRewardOffered(int questId);
/// Closes the open windows of quests, and drops the waiting ones.
void DropAll();

void RefreshQuestButton();
/// Builds the main screen anew, to show the elements that a quest has switched on.
void RefreshMainScreen();

}  // namespace QuestWindows
