#pragma once
#include <deque>
#include <set>
#include <vector>

class QuestStateData;
class QuestTree;

/// Moves quests through their states, and keeps the queue of those whose reward or dialog is still to come. Both come
/// in the quest's own town: elsewhere it stays ready. The bus delivers at once, so every call may come again from
/// inside another: each looks at the quest's state first.
class PrimaryDataManagementSubService {
public:
    explicit PrimaryDataManagementSubService(const QuestTree& tree) : _tree(tree) {}

    // ---- beginning
    /// Makes current what follows quests that are done. Answers the dialog quests that it has passed on the way.
    std::vector<QuestStateData*> Update();
    /// Of a finished quest, the nearest unavailable ones below it.
    static void SetQuestCurrent(QuestStateData& quest);
    /// For developers: whatever comes before it.
    void ForceQuestAsCurrent(int questId);

    // ---- ending
    /// Queues it, unless it is finished, queued already, or has its window.
    void SetQuestAsReadyToFinish(QuestStateData& quest);
    /// Asks for the window of the next queued quest of this town. Each of these windows calls it again when it closes.
    void AddWindowByFirstCompletionQueue();
    /// Pays the reward and goes on to the next quests. Nothing happens unless the quest is ready to finish, and of this
    /// town.
    void FinishQuest(int questId);
    /// Finds current quests of this world that have nothing left to do.
    void CheckTreeForAutoCompletePresence();

    /// Off during a load: quests then wait in the queue, and nothing is paid.
    void SetWorking(bool isWorking) { _isWorking = isWorking; }
    bool IsCompletionQueueEmpty() const { return _completionQueue.empty(); }
    /// The next one of this town; null when there is none.
    QuestStateData* GetCompletionQueueFirstQuest() const;
    /// The town is left: forgets the queue, and the windows that were asked for.
    void DropCompletionQueue();
    /// One of the player's own towns stands: queues what is ready there, and asks again for its dialogs that were left.
    void RestoreCompletionQueue();
    /// Another save has come.
    void ForgetLeftDialogs() { _unheardDialogs.clear(); }

private:
    void ShowDialog(const QuestStateData& quest);

    const QuestTree& _tree;
    std::deque<int> _completionQueue;
    std::set<int> _unheardDialogs;  // asked for; their quests are finished
    bool _isWorking = false;
};
