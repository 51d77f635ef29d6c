#pragma once

class EventData;
class QuestStateData;
class QuestTree;
struct MergedData;
struct QuestDataItem;

// Small rules for the quests in the tree, such as how events count for their missions. They keep no data;
// `QuestManager` says when each of them runs.

namespace QuestHandleService {
/// Counts an event of the game for the missions of current quests.
void HandleEvent(const QuestTree& tree, const EventData& event);
}  // namespace QuestHandleService

namespace QuestRestoreOrderService {
/// Starts the quests, of all worlds, that have not started although their parent in the tree is finished. No event
/// tells of these starts.
void RestoreOrder(const QuestTree& tree);
/// Whether a quest above this one in the tree is current.
bool IsHaveCurrentQuestInBranch(const QuestStateData& quest);
}  // namespace QuestRestoreOrderService

namespace QuestMergedService {
/// Takes over the amounts that the server has counted for missions. Logs entries that cannot be read; the others still
/// count.
void QuestChanged(const QuestTree& tree, const MergedData& data);
}  // namespace QuestMergedService

namespace AvatarBannerFramePastReward {
/// Gives the player the avatar, banner or frame from a finished quest's reward if they lack it: designers may have
/// added it since.
void CheckAndAdd(const QuestDataItem& quest);
}  // namespace AvatarBannerFramePastReward
