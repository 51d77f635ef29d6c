#pragma once
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "progression/quests/primary_data_management_sub_service.h"
#include "progression/quests/quest_collection_service.h"
#include "save/savable.h"

class QuestCollectionSaveService;
struct MergedData;

/// What is saved of the quests beside their own records.
class QuestSaveData final : public SaveRecord<QuestSaveData> {
public:
    bool IsViewed(int questId) const { return std::ranges::count(_viewedQuestsId, questId) > 0; }
    void SetViewed(int questId);
    bool IsQuestSaveMigrated() const { return _isQuestSaveMigrated; }
    void SetQuestSaveMigrated() { Change(_isQuestSaveMigrated, true); }

    std::string GetSaveKey() const override { return SaveKeys::User("QuestManager"); }
    static void Describe(Fields<QuestSaveData>& f);

private:
    std::vector<int> _viewedQuestsId;
    bool _isQuestSaveMigrated = false;
};

/// Keeps the tree of quests and how far the player has come in each. Events of the bus count for their missions.
///
///     for (const QuestStateData* quest : QuestManager::Collection().GetCurrentQuests()) ...
class QuestManager final : public SingleSavableRepresentative<QuestManager, QuestSaveData>, public IManager {
public:
    QuestManager();
    ~QuestManager() override;

    static const QuestCollectionService& Collection() { return Instance()->_collection; }
    static PrimaryDataManagementSubService& Primary() { return Instance()->_primary; }
    static bool IsFinished(int questId);

    /// The player has looked at the quest in the viewer.
    static bool IsViewed(int questId) { return Instance()->SaveContainer.IsViewed(questId); }
    static void SetViewed(int questId) { Instance()->SaveContainer.SetViewed(questId); }
    /// What one quest window leaves for the next.
    static int& SelectedIdentifier() { return Instance()->_selectedIdentifier; }
    static std::string& SelectedUpdateId() { return Instance()->_selectedUpdateId; }

    /// One of the player's own worlds stands, so that missions can take credit for what is in it.
    static bool IsOwnWorldLoaded() { return Instance() && Instance()->_isOwnWorldLoaded; }
    /// The last step of loading such a world, when its levels are known too: its current quests take that credit.
    static void AutoCompleteCurrentQuests();
    /// Something stands there now that no event of theirs tells of. Does nothing while no world of the player's stands.
    static void CreditWhatStands() {
        if (IsOwnWorldLoaded()) AutoCompleteCurrentQuests();
    }
    /// The server has counted on for the player.
    static void QuestChanged(const MergedData& data);
    /// For developers: a quest that the design does not have. It is never saved, and goes with the next load.
    static QuestStateData& AddUnsaved(QuestDataItem item);

    /// For tests and benchmarks: the tree follows this design from the next load on. It must outlive the manager.
    static QuestManager& UseDesign(const QuestDataModel& design);

    static void CheckRecords();
    void LoadData() override;
    void SaveData() override;
    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    void OnWorldLoaded(GameState state);
    void BeginPlaying();

    std::unique_ptr<QuestCollectionSaveService> _records;
    const QuestDataModel* _otherDesign = nullptr;
    QuestCollectionService _collection;
    PrimaryDataManagementSubService _primary;
    Subscription _onWorldLoaded = 0, _onEvent = 0;
    bool _isOwnWorldLoaded = false;
    int _selectedIdentifier = 0;
    std::string _selectedUpdateId;
};
