#pragma once
#include <string>
#include <vector>

#include "ui/progression/quests/cards/quest_item.h"
#include "ui/progression/quests/quest_mission_helper.h"

class QuestStateData;

/// Works out the cards of quests, and which of them the list of all quests shows.
class QuestItemService : public QuestMissionHelper {
public:
    using Cards = OrderedMap<int, QuestItem::Params>;  // by the quest's id
    struct QuestCardServiceData {
        Cards ItemDatas;
        bool IsZeroAnchored = false;
        int ActiveQuestItemIndex = -1;
        std::string QuestsQueueText;
    };

    /// The cards of the quests in the content update that another window has chosen, for one call, or else in all
    /// updates on the device.
    static QuestCardServiceData GetParams();
    /// The cards of the quests that come next, followed by those that the player can work on now.
    static Cards GetParamByUpdate(const std::vector<std::string>& updateIds);
    static QuestItem::Params GetParamByQuestStateData(const QuestStateData& quest, bool isSingle);
    /// The rows of a quest's missions as they are now.
    static std::vector<MissionCard::Params> GetReinitializedParams(int questId);

    // ---- a daily quest's missions, which are paid from the stock. There is no such quest so far.
    /// Completes the mission with goods from the stock. Nothing happens while some are missing.
    static void HandOver(int questId, int missionId);
    static std::string HandOverText(const MissionStateData& mission);
    /// Checks whether the stock has the mission's goods, and opens the bank if not.
    static MissionCard::CheckParams CheckHandingOver(const MissionStateData& mission);

private:
    static MissionCard::Params GetMissionParams(const QuestStateData& quest, const MissionStateData& mission);
    static int GetSidForTip(const MissionStateData& mission);
};
