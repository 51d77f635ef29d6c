/*
 * Applies outside changes to the quest records in a `QuestTree`. Events and server counts both set
 * mission amounts and then leave it to `UpdateState` whether the quest becomes ready. Apart from
 * that, quests stuck behind a finished parent are started, and missing reward items are added to
 * the stock.
 */
#include "progression/quests/quest_services.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/events/event_data.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/admin_data_helper.h"
#include "progression/quests/quest_collection_save_service.h"
#include "progression/quests/quest_tree.h"
#include "progression/quests/quest_windows.h"
#include "progression/updates_manager.h"
#include "save/sync/save_merge_service.h"

namespace {

bool CountsHere(const QuestStateData& quest) {
    return quest.IsOfCurrentWorld() && UpdatesManager::IsUpdateAvailable(quest.Data->UpdateId);
}

struct MissionMerged {
    int CurrentAmount = 0;
    static void Describe(Fields<MissionMerged>& f) { f("CurrentAmount", &MissionMerged::CurrentAmount); }
};
struct QuestMerged {
    std::vector<MissionMerged> Missions;  // in the order of the quest's record
    static void Describe(Fields<QuestMerged>& f) { f("Missions", &QuestMerged::Missions); }
};

// Pairs the missions by position, not by id, and leaves quests that are ready or finished alone.
void Merge(QuestStateData& quest, const QuestMerged& merged) {
    if (quest.IsReadyToFinish() || quest.IsFinished()) return;
    // Amounts that are all 0 mean that nothing was counted, and must not wipe the progress here.
    // Once one of them is not 0, each undone mission with a counterpart is given the server's
    // amount.
    if (std::ranges::none_of(merged.Missions, &MissionMerged::CurrentAmount)) return;
    for (std::size_t i = 0; i < std::min(quest.Missions.size(), merged.Missions.size()); ++i)
        if (!quest.Missions[i].IsDone()) quest.Missions[i].SetCurrentAmount(merged.Missions[i].CurrentAmount);
    quest.UpdateState();
}

}  // namespace

void QuestHandleService::HandleEvent(const QuestTree& tree, const EventData& event) {
    for (QuestStateData& quest : tree.All()) {
        if (!quest.IsCurrent()) continue;
        const auto waitsForIt = [&](const MissionStateData& mission) {
            return !mission.IsDone() && mission.Data.Event == event.Event && event.IsMissionValid(mission.Data);
        };
        // Looks at the missions first, so that world and content update are checked only for
        // quests that the event concerns.
        if (std::ranges::none_of(quest.Missions, waitsForIt) || !CountsHere(quest)) continue;
        for (MissionStateData& mission : quest.Missions)
            if (waitsForIt(mission))
                mission.SetCurrentAmount(event.CompleteMission(mission.Data, mission.CurrentAmount()));
        // Runs once after the loop, so that a quest with two missions for the same event is judged
        // when both have counted it.
        quest.UpdateState();
        QuestWindows::RefreshQuestButton();
    }
}

// The parent alone does not decide: a quest with a finished parent still waits while any quest
// further up is current. `SetStateType` begins its missions anew.
void QuestRestoreOrderService::RestoreOrder(const QuestTree& tree) {
    for (QuestStateData& quest : tree.All())
        if (quest.IsUnavailable() && quest.Parent && quest.Parent->IsFinished() && !IsHaveCurrentQuestInBranch(quest))
            quest.SetStateType(QuestStateType::Current);
}

bool QuestRestoreOrderService::IsHaveCurrentQuestInBranch(const QuestStateData& quest) {
    for (const QuestStateData* ancestor = quest.Parent; ancestor; ancestor = ancestor->Parent)
        if (ancestor->IsCurrent()) return true;
    return false;
}

void QuestMergedService::QuestChanged(const QuestTree& tree, const MergedData& data) {
    // With exceptions turned off, broken text gives a discarded value, which the check for an
    // object catches as well.
    const Json entries = Json::parse(data.Container, nullptr, false);
    if (!entries.is_object()) return Log::Error("The server's changes of quests cannot be read: they are no object");
    ReadContext anyCase;
    anyCase.IgnoreCase = true;
    for (const auto& [key, entry] : entries.items()) {
        const std::optional<int> id = QuestIdOfKey(key);
        QuestMerged merged;
        try {
            // Thrown inside the `try` so that a bad key is logged and skipped in the same way as a
            // bad entry.
            if (!id) throw JsonError("it is no number");
            FromJson(entry, merged, anyCase);
        } catch (const JsonError& e) {
            Log::Error("The server's change of quest {} cannot be read: {}", key, e.what());
            continue;
        }
        // Ids that the tree does not have are passed over without a message.
        if (QuestStateData* quest = tree.Find(*id)) Merge(*quest, merged);
    }
}

void AvatarBannerFramePastReward::CheckAndAdd(const QuestDataItem& quest) {
    for (const ScriptableIntInt& reward : quest.Reward) {
        const std::string type = AdminDataHelper::GetRawType(reward.Key);
        // Asks the stock first, so that a repeated call does not give the same item again.
        if ((type == "Avatar" || type == "Banner" || type == "Frame") && !StockManager::Check().IsContains(reward.Key))
            StockManager::Transaction().Add({.Materials = {reward}});
    }
}
