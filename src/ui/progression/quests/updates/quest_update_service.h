#pragma once
#include <functional>

#include "progression/updates_manager.h"
#include "ui/progression/quests/updates/quest_update_item.h"

class QuestUpdateService {
public:
    /// The content updates that the window lists: the announced one, then those that have begun.
    static std::vector<const UpdateData*> ListedUpdates();
    static QuestUpdateItemData GetQuestUpdateItemData(const UpdateData& update);

private:
    using Config = UpdatesManager::UpdateConfig;
    static BackdropType GetBackdrop(const Config& config);
    static UpdateBottomElementData GetBottomElementData(const UpdateData& update, const Config& config);
    static UpdateSplashScreenData GetSplashScreenData(const UpdateData& update, const Config& config);
    static UpdateInfoElementData GetInfoElementParams(const UpdateData& update, const Config& config);
    /// Whether a content update is on the device, but the player's story has not reached it yet.
    static bool IsLocked(const Config& config);
};

/// Works out which quest opens a locked content update.
namespace QuestLockInfoService {

struct Params {
    std::string TitleText, ButtonText;
    std::function<void()> TransitionAction;  // empty when no current quest leads to the update
};
Params GetParams(const std::string& updateId);

}  // namespace QuestLockInfoService
