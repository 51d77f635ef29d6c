#pragma once

class EventData;
class QuestStateData;
class QuestTree;
struct MergedData;
struct QuestDataItem;

// The small rules around the tree of quests. They keep no data; `QuestManager` says when each of them runs.

namespace QuestHandleService {
/// Counts an event of the game for the missions of current quests.
void HandleEvent(const QuestTree& tree, const EventData& event);
}  // namespace QuestHandleService

namespace QuestRestoreOrderService {
/// Starts the quests that were passed over although their parent is finished, in all worlds and without an event.
void RestoreOrder(const QuestTree& tree);
/// Whether one of the quests above this one in the tree is current.
bool IsHaveCurrentQuestInBranch(const QuestStateData& quest);
}  // namespace QuestRestoreOrderService

namespace QuestMergedService {
/// Takes over the amounts that the server has counted for missions. An entry that cannot be read is logged, and the
/// others still count.
void QuestChanged(const QuestTree& tree, const MergedData& data);
}  // namespace QuestMergedService

namespace AvatarBannerFramePastReward {
/// Gives the player the avatar, banner or frame from a finished quest's reward if they lack it: designers may have
/// added it since.
void CheckAndAdd(const QuestDataItem& quest);
}  // namespace AvatarBannerFramePastReward
