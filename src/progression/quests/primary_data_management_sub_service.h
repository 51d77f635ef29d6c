#pragma once
#include <deque>
#include <vector>

class QuestStateData;
class QuestTree;

/// Moves quests through their states, and keeps the queue of those whose reward or dialog is still to come. The bus
/// delivers at once, so every call may come again from inside another: each looks at the quest's state first.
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
    /// Asks for the window of the next queued quest. Each of these windows calls it again when it closes.
    void AddWindowByFirstCompletionQueue();
    /// Pays the reward and goes on to the next quests. Nothing happens unless the quest is ready to finish.
    void FinishQuest(int questId);
    /// Finds current quests of this world that have nothing left to do.
    void CheckTreeForAutoCompletePresence();

    /// Off during a load: quests then wait in the queue, and nothing is paid.
    void SetWorking(bool isWorking) { _isWorking = isWorking; }
    bool IsCompletionQueueEmpty() const { return _completionQueue.empty(); }
    /// Null when none is queued.
    QuestStateData* GetCompletionQueueFirstQuest() const;
    /// Another save has come: forgets the queue, and the windows that were asked for.
    void DropCompletionQueue();

private:
    const QuestTree& _tree;
    std::deque<int> _completionQueue;
    bool _isWorking = false;
};
