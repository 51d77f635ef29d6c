#pragma once
#include <deque>
#include <set>
#include <vector>

class QuestStateData;
class QuestTree;

/// Moves quests through their states, and keeps the queue of those whose reward or dialog is still to come. Rewards and
/// dialogs come in the quest's own town: elsewhere the quest stays ready to finish. Events are delivered at once, so
/// functions may be called from inside each other: each looks at the quest's state first.
class PrimaryDataManagementSubService {
public:
    explicit PrimaryDataManagementSubService(const QuestTree& tree) : _tree(tree) {}

    // ---- beginning
    /// Starts the quests that follow those already done. Skips quests that only play a dialog, and returns them.
    std::vector<QuestStateData*> Update();
    /// Starts a quest that is still unavailable. For a finished quest, starts the nearest unavailable ones below it in
    /// the tree.
    static void SetQuestCurrent(QuestStateData& quest);
    /// For developers: starts a quest, whether or not the quests before it are done.
    void ForceQuestAsCurrent(int questId);

    // ---- ending
    /// Marks a quest as ready to finish, and queues it unless its reward window is open or waiting already. Does
    /// nothing for a quest that is finished or queued.
    void SetQuestAsReadyToFinish(QuestStateData& quest);
    /// Asks for the reward window or dialog of the current town's next queued quest. Called again when that closes.
    void AddWindowByFirstCompletionQueue();
    /// Pays a quest's reward and starts the quests that follow, if the quest is ready to finish and belongs to the
    /// current town.
    void FinishQuest(int questId);
    /// Makes this world's current quests ready to finish if all their missions are done.
    void CheckTreeForAutoCompletePresence();

    /// Switches the handling of finished quests off during a load: they wait in the queue, unpaid.
    void SetWorking(bool isWorking) { _isWorking = isWorking; }
    bool IsCompletionQueueEmpty() const { return _completionQueue.empty(); }
    /// The next queued quest of the current town; null when there is none.
    QuestStateData* GetCompletionQueueFirstQuest() const;
    /// Drops the queue of quests and their open or waiting windows. Called when the player leaves the town.
    void DropCompletionQueue();
    /// Queues the quests that are ready in the town just loaded, and asks again for its dialogs that the player has not
    /// heard to the end.
    void RestoreCompletionQueue();
    /// Forgets which dialogs the player has not heard to the end, since another save has come.
    void ForgetLeftDialogs() { _unheardDialogs.clear(); }

private:
    void ShowDialog(const QuestStateData& quest);

    const QuestTree& _tree;
    std::deque<int> _completionQueue;
    std::set<int> _unheardDialogs;  // dialogs that were asked for and not heard to the end; their quests are finished
    bool _isWorking = false;
};
