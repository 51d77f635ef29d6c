#pragma once
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "gamedata/progression/update_data_model.h"
#include "save/savable.h"

/// Which updates' news the player has seen.
class UpdatesDataUser final : public SaveRecord<UpdatesDataUser> {
public:
    bool IsViewed(const std::string& id) const { return _viewedUpdateList.Get(id); }
    void SetViewed(const std::string& id) {
        if (!IsViewed(id)) _viewedUpdateList[id] = true, SetDirty();
    }

    std::string GetSaveKey() const override { return SaveKeys::User("UpdatesManager"); }
    static void Describe(Fields<UpdatesDataUser>& f) {
        f("ViewedUpdateList", &UpdatesDataUser::_viewedUpdateList, RowsOrObject);
    }

private:
    OrderedMap<std::string, bool> _viewedUpdateList;
};

/// Knows which content updates have begun, and which one comes next. Both are decided once, when the game starts.
class UpdatesManager final : public SingleSavableRepresentative<UpdatesManager, UpdatesDataUser>, public IManager {
public:
    enum class UpdateTypeByTime { Undefined, Announce, Current, Passed };
    enum class UpdateTypeByQuest { Unavailable, Available, Completed };
    /// Where a content update stands: in time, in the player's quests, and on its way to this device.
    struct UpdateConfig {
        UpdatesManager::UpdateTypeByTime UpdateTypeByTime{};
        UpdatesManager::UpdateTypeByQuest UpdateTypeByQuest{};
        bool IsDownloaded = false, IsDownloading = false, IsInDownloadQueue = false, IsAvailableForDownload = false;
        bool IsNoInternet = false;
    };

    /// The content update that began last; null when none has begun.
    static const UpdateData* CurrentUpdate();
    static const UpdateData* AnnouncedUpdate() { return Instance() ? Instance()->_announcedUpdate : nullptr; }
    /// All content updates that have begun, the last one first.
    static const std::vector<const UpdateData*>& StartedUpdatesData() { return Instance()->_startedUpdatesData; }
    static std::vector<std::string> GetAllAvailableUpdateIds();
    static std::vector<std::string> DownloadedUpdateIds();
    static bool IsUpdateAvailable(const std::string& updateId);
    static UpdateTypeByTime GetUpdateTypeById(const std::string& updateId);
    static UpdateConfig GetUpdateConfig(const UpdateData& update);
    /// The content update with this number; null when there is none.
    static const UpdateData* GetUpdateDataByOrder(int order);
    /// When a content update begins, in Unix seconds; 0 when that is not known.
    static std::int64_t StartTimeOf(const std::string& updateId);

    static bool IsViewedUpdate(const std::string& updateId) { return Instance()->SaveContainer.IsViewed(updateId); }
    static void SetViewedUpdate(const std::string& updateId) { Instance()->SaveContainer.SetViewed(updateId); }
    /// Opens the window with the latest content update's news, if the player has not seen it.
    static void CheckAvailableNewUpdate();

    Routine Load(GameState state) override;

private:
    void FindUpdates();
    static void SetPushNotification(const WorldUpdateData& announcedUpdate);

    std::vector<const UpdateData*> _startedUpdatesData;
    const UpdateData* _announcedUpdate = nullptr;
};
