#pragma once
#include <string>
#include <vector>

#include "ui/progression/quests/cards/quest_item.h"
#include "ui/progression/quests/quest_mission_helper.h"

class QuestStateData;

/// Works out the cards of quests, and which of them the list of all quests shows.
class QuestItemService : public QuestMissionHelper {
public:
    using Cards = OrderedMap<int, QuestItem::Params>;  // by quest
    struct QuestCardServiceData {
        Cards ItemDatas;
        bool IsZeroAnchored = false;
        int ActiveQuestItemIndex = -1;
        std::string QuestsQueueText;
    };

    /// Of the update that another window has chosen, which is forgotten then; else of all that are on the device.
    static QuestCardServiceData GetParams();
    /// Those that can be worked on, and before them those that follow next.
    static Cards GetParamByUpdate(const std::vector<std::string>& updateIds);
    static QuestItem::Params GetParamByQuestStateData(const QuestStateData& quest, bool isSingle);
    /// The quest's rows as they are by now.
    static std::vector<MissionCard::Params> GetReinitializedParams(int questId);

    // ---- a daily quest's missions, which are paid from the stock. There is no such quest so far.
    /// Takes the goods, with which the mission is done. Nothing happens while some are missing.
    static void HandOver(int questId, int missionId);
    static std::string HandOverText(const MissionStateData& mission);
    /// Leads to the bank when it cannot be handed over.
    static MissionCard::CheckParams CheckHandingOver(const MissionStateData& mission);

private:
    static MissionCard::Params GetMissionParams(const QuestStateData& quest, const MissionStateData& mission);
    static int GetSidForTip(const MissionStateData& mission);
};
