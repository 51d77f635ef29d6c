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

/// What is saved of the quests besides the record of each.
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

/// Keeps the tree of quests and how far the player has come in each. The game's events count for the quests' missions.
///
///     for (const QuestStateData* quest : QuestManager::Collection().GetCurrentQuests()) ...
class QuestManager final : public SingleSavableRepresentative<QuestManager, QuestSaveData>, public IManager {
public:
    QuestManager();
    ~QuestManager() override;

    static const QuestCollectionService& Collection() { return Instance()->_collection; }
    static PrimaryDataManagementSubService& Primary() { return Instance()->_primary; }
    static bool IsFinished(int questId);

    /// Whether the player has looked at the quest in the quest viewer.
    static bool IsViewed(int questId) { return Instance()->SaveContainer.IsViewed(questId); }
    static void SetViewed(int questId) { Instance()->SaveContainer.SetViewed(questId); }
    /// The quest or content update that the player has chosen in one quest window, for the next window to show.
    static int& SelectedIdentifier() { return Instance()->_selectedIdentifier; }
    static std::string& SelectedUpdateId() { return Instance()->_selectedUpdateId; }

    /// True while one of the player's own worlds is loaded, so that missions can take credit for what is in it.
    static bool IsOwnWorldLoaded() { return Instance() && Instance()->_isOwnWorldLoaded; }
    /// Lets current quests take credit for what the world has already. Runs as the last step of loading one of the
    /// player's own worlds, when its levels are known.
    static void AutoCompleteCurrentQuests();
    /// Lets quests count what stands in the city, even without an event that their missions wait for. Does nothing
    /// unless one of the player's own worlds is loaded.
    static void CreditWhatStands() {
        if (IsOwnWorldLoaded()) AutoCompleteCurrentQuests();
    }
    /// Takes over what the server has counted for the player's missions.
    static void QuestChanged(const MergedData& data);
    /// For developers: adds a quest that is not in the design data. It is never saved, and goes with the next load.
    static QuestStateData& AddUnsaved(QuestDataItem item);

    /// For tests and benchmarks: takes the quests from this design data from the next load on. The data must outlive
    /// the manager.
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
