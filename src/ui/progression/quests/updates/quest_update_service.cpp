/*
 * Turns the state of content updates into what the cards and the lock panel show. For a card, the
 * update's config is read once and handed to the helpers, which choose the backdrop, the bottom
 * button, the picture and the progress text from it. For a locked update, the quest collection is
 * searched for the quest that leads into it and for one the player can go to now. The results
 * carry button actions that hold ids by value and look up windows and quests when they are
 * pressed.
 */
#include "ui/progression/quests/updates/quest_update_service.h"

#include <algorithm>

#include "content/addressables/addressable_manager.h"
#include "content/visual_elements_list.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"
#include "progression/quest_manager.h"
#include "ui/build/shop/updates/shop_update_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/quest_look.h"
#include "ui/progression/quests/updates/quest_update_window.h"
#include "ui/progression/quests/viewer/quest_viewer_better_window.h"

namespace {
using ByTime = UpdatesManager::UpdateTypeByTime;
using ByQuest = UpdatesManager::UpdateTypeByQuest;

// The updates window is closed before the viewer is queued, so the two are not open on top of each
// other.
void GoOnToViewer() {
    WindowManager::Get<QuestUpdateWindow>()->CleanUp();
    WindowManager::AddUnique<QuestViewerBetterWindow>(WindowPriority::High);
}
}  // namespace

std::vector<const UpdateData*> QuestUpdateService::ListedUpdates() {
    std::vector<const UpdateData*> updates = UpdatesManager::StartedUpdatesData();
    // Without an announced update the list is just the started ones. The entries are pointers to
    // data owned elsewhere, so use them at once and don't store them.
    if (const UpdateData* announced = UpdatesManager::AnnouncedUpdate()) updates.insert(updates.begin(), announced);
    return updates;
}

QuestUpdateItemData QuestUpdateService::GetQuestUpdateItemData(const UpdateData& update) {
    const Config config = UpdatesManager::GetUpdateConfig(update);
    QuestUpdateItemData data;
    data.TitleText = PointerHelper::LoadLocale(update.Title);
    data.BackdropType = GetBackdrop(config);
    data.BottomElementData = GetBottomElementData(update, config);
    // A completed card has no description. For the others the text is cut with a limit of 89.
    if (data.BottomElementData.ContentType != UpdateBottomElementData::Content::Completion)
        data.DescriptionText = StringExtension::CutTo(PointerHelper::LoadLocale(update.Description), 89);
    data.SplashScreenData = GetSplashScreenData(update, config);
    data.UpdateInfoElementData = GetInfoElementParams(update, config);
    // Captures a copy of the update, not the reference, because the card may call this long after
    // the argument is gone. Each call reads the config again, so a finished download or quest
    // shows up in the new record.
    data.GetUpdateItemData = [update] { return GetQuestUpdateItemData(update); };
    return data;
}

// All three conditions must hold. An update that is still to be downloaded is not locked in this
// sense, even if its quests are unavailable, and so keeps its normal picture and lock state.
bool QuestUpdateService::IsLocked(const Config& config) {
    return config.UpdateTypeByTime != ByTime::Announce && config.UpdateTypeByQuest == ByQuest::Unavailable &&
           config.IsDownloaded;
}

BackdropType QuestUpdateService::GetBackdrop(const Config& config) {
    // The time is tested first, so an announced update has this backdrop whatever the state of its
    // quests.
    if (config.UpdateTypeByTime == ByTime::Announce) return BackdropType::Announcement;
    return config.UpdateTypeByQuest == ByQuest::Completed ? BackdropType::Completed : BackdropType::Default;
}

UpdateBottomElementData QuestUpdateService::GetBottomElementData(const UpdateData& update, const Config& config) {
    using enum UpdateBottomElementData::Content;
    UpdateBottomElementData data = ShopUpdateService::GetDownloadData(update, config);
    // The download data stands as it is while the update is not on the device, and also once its
    // story is completed. Past this line the update is downloaded and its quests are either
    // unavailable or open to the player.
    if (!config.IsDownloaded || config.UpdateTypeByQuest == ByQuest::Completed) return data;
    data.ButtonText = PointerHelper::LoadLocale("flash:1502461676437");
    if (config.UpdateTypeByQuest == ByQuest::Unavailable) {
        data.ContentType = BlueButton;
        // Looks the window up at the press instead of capturing it, so the action holds nothing
        // but the id.
        data.ButtonAction = [id = update.Id] { WindowManager::Get<QuestUpdateWindow>()->OpenInfoPanel(id); };
    } else {
        data.ContentType = YellowButton;
        data.ButtonAction = [id = update.Id] {
            // The choice is stored before the viewer is opened, so that it is already in place
            // when the viewer starts.
            QuestManager::SelectedUpdateId() = id;
            GoOnToViewer();
        };
    }
    return data;
}

UpdateSplashScreenData QuestUpdateService::GetSplashScreenData(const UpdateData& update, const Config& config) {
    UpdateSplashScreenData data;
    // An update's preview is a picture of the interface, which the window has loaded, or the picture of a world.
    data.PreviewSprite = AddressableManager::IsContainsSprite(update.Preview)
                             ? Atlases::Get().Find(update.Preview)
                             : PointerHelper::LoadSprite(update.Preview);
    data.IsNewLabel = config.UpdateTypeByTime == ByTime::Announce || config.UpdateTypeByTime == ByTime::Current;
    if (IsLocked(config)) data.PreviewMaterial = VisualElementsList::MaterialsList(TypeMaterials::Gray);
    return data;
}

UpdateInfoElementData QuestUpdateService::GetInfoElementParams(const UpdateData& update, const Config& config) {
    UpdateInfoElementData data;
    // An announced update has no progress to count, so it returns with the default colour and
    // state.
    if (config.UpdateTypeByTime == ByTime::Announce) {
        data.ProgressText = PointerHelper::LoadLocale("flash:1549964006");
        return data;
    }
    const QuestCollectionService& quests = QuestManager::Collection();
    data.ColorType = StarColorType::Blue;
    // With 3 of 10 quests completed, the localized word is followed by "3/10".
    data.ProgressText =
        fmt::format("{} {}/{}", PointerHelper::LoadLocale("flash:1498491371957"),
                    quests.GetCompletedByUpdateCount(update.Id), quests.GetTotalByUpdateCount(update.Id));
    if (IsLocked(config)) {
        data.InfoElementState = InfoElementState::LockState;
        data.LockText = PointerHelper::LoadLocale("flash:1551779754");
    }
    return data;
}

QuestLockInfoService::Params QuestLockInfoService::GetParams(const std::string& updateId) {
    using PointerHelper::LoadLocale;
    const QuestCollectionService::Quests quests = QuestManager::Collection().Get(updateId);
    // The entry is the first quest of this update whose parent belongs to another update. That
    // parent is the quest that opens the update, and its title goes into the panel's title. Quests
    // without a parent are passed over, and if no entry is found the general lock text is used.
    const auto entry = std::ranges::find_if(quests, [&](const QuestStateData* quest) {
        return quest->Parent && quest->Parent->Data->UpdateId != updateId;
    });

    Params params;
    params.ButtonText = LoadLocale("flash:1498571855329");
    params.TitleText = entry == quests.end() ? LoadLocale("flash:1551779754")
                                             : fmt::format("{}<br><size=55>{}", LoadLocale("flash:1551786545"),
                                                           QuestLook::QuotedTitleOf(*(*entry)->Parent->Data));
    // Without such a quest the action stays empty, which callers must test before calling it.
    if (const QuestStateData* nearest = QuestManager::Collection().GetNearestAvailableUpdateQuest(updateId))
        params.TransitionAction = [id = nearest->QuestId] {
            QuestManager::SelectedIdentifier() = id;
            GoOnToViewer();
        };
    return params;
}
