#pragma once

class EventData;
class QuestStateData;
class QuestTree;
struct MergedData;
struct QuestDataItem;

// The small rules around the tree of quests. They keep nothing; `QuestManager` says when each of them runs.

namespace QuestHandleService {
/// Counts an event for the missions of current quests.
void HandleEvent(const QuestTree& tree, const EventData& event);
}  // namespace QuestHandleService

namespace QuestRestoreOrderService {
/// Makes current what lies right below a finished quest and was passed over, in all worlds and without an event.
void RestoreOrder(const QuestTree& tree);
/// One of its ancestors is current.
bool IsHaveCurrentQuestInBranch(const QuestStateData& quest);
}  // namespace QuestRestoreOrderService

namespace QuestMergedService {
/// Takes over the amounts that the server has counted. An entry that cannot be read is logged and costs only itself.
void QuestChanged(const QuestTree& tree, const MergedData& data);
}  // namespace QuestMergedService

namespace AvatarBannerFramePastReward {
/// Gives what a finished quest has for the player's profile, if he lacks it: designers may have added it since.
void CheckAndAdd(const QuestDataItem& quest);
}  // namespace AvatarBannerFramePastReward
