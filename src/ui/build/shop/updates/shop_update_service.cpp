/*
 * Turns the updates' records and their current state into card data: texts, picture, foot and the
 * actions behind the buttons. `GetParams` gathers the rows, while `GetUpdateDataParams` builds one
 * card from a state read once, so that picture and foot agree. A card calls the latter again
 * through `GetUpdateItemData` to catch up with its download. Both callbacks from the constructor
 * are called unchecked, so neither may be empty.
 */
#include "ui/build/shop/updates/shop_update_service.h"

#include "content/content_manager.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_extension.h"
#include "shop/shop_manager.h"

namespace {
/// The picture of a content update. The shop's window has loaded it already, as one of its backgrounds.
const Sprite* PreviewOf(const UpdateData& update) {
    return Atlases::Get().Find(update.Preview);
}
}  // namespace

ShopUpdateService::Rows& ShopUpdateService::GetParams() {
    // The returned rows are this member itself, so each call replaces what an earlier caller still
    // refers to.
    _cards.Clear();
    const auto add = [this](const UpdateData* update) {
        // A null update is skipped. Updates with the same `Order` share one row and the later one
        // wins, so an update that has begun replaces the announced one.
        if (update && update->IsViewInShop) _cards[update->Order] = GetUpdateDataParams(*update);
    };
    add(UpdatesManager::AnnouncedUpdate());
    for (const UpdateData* update : UpdatesManager::StartedUpdatesData()) add(update);
    return _cards;
}

ShopUpdateItemData ShopUpdateService::GetUpdateDataParams(const UpdateData& update) const {
    using PointerHelper::LoadLocale;
    const Config config = UpdatesManager::GetUpdateConfig(update);
    ShopUpdateItemData data;
    data.TitleText = LoadLocale(update.Title);
    data.DescriptionText = StringExtension::CutTo(LoadLocale(update.Description), 89);
    data.RecomandationText = LoadLocale("flash:1551376513") + " " + CountedWords::Level(update.Level);
    data.SplashScreenData = GetSplashScreenData(update, config);
    data.BottomElementData = GetBottomElementData(update, config);
    // `update` is captured as a copy, so the card does not depend on the caller's record, while
    // the download state is read anew on each call.
    data.GetUpdateItemData = [this, update] { return GetUpdateDataParams(update); };
    return data;
}

UpdateSplashScreenData ShopUpdateService::GetSplashScreenData(const UpdateData& update, const Config& config) const {
    using enum UpdatesManager::UpdateTypeByTime;
    UpdateSplashScreenData data;
    data.PreviewSprite = PreviewOf(update);
    data.IsNewLabel = config.UpdateTypeByTime == Announce || config.UpdateTypeByTime == Current;
    data.MoreInfoButtonAction = [this, update] { _showUpdateMoreInfoWindow(GetUpdateMoreInfoPanelData(update)); };
    return data;
}

UpdateBottomElementData ShopUpdateService::GetBottomElementData(const UpdateData& update, const Config& config) const {
    UpdateBottomElementData data = GetDownloadData(update, config);
    // A finished download overrides the content that `GetDownloadData` chose; the fields not set
    // here stay as they were.
    if (config.IsDownloaded) {
        data.ContentType = UpdateBottomElementData::Content::BlueButton;
        data.ButtonText = PointerHelper::LoadLocale("flash:1502461676437");
        data.ButtonAction = [this, id = update.Id] {
            // Recorded before the tab changes, so that the id is already there for whatever the
            // change sets off.
            ShopManager::SetOpenedUpdate(id);
            _changeShopTabOnUpdateContent();
        };
    }
    return data;
}

UpdateBottomElementData ShopUpdateService::GetDownloadData(const UpdateData& update, const Config& config) {
    using enum UpdateBottomElementData::Content;
    UpdateBottomElementData data;
    if (config.IsDownloading || config.IsInDownloadQueue) data.ContentType = YellowBar;
    // Takes precedence over the bar: an update both queued and available gets the button. With
    // none of these states the type stays `Completion`.
    if (config.IsAvailableForDownload) {
        data.ContentType = YellowButton;
        data.ButtonText = PointerHelper::LoadLocale("flash:1549962677");
    }
    data.InQueueText = PointerHelper::LoadLocale("shop:waiting");
    data.IsNoInternet = config.IsNoInternet;
    data.IsAvailableForDownload = config.IsAvailableForDownload;
    data.IsDownloading = config.IsDownloading;
    data.IsNeedAnimateDots = config.IsInDownloadQueue;
    // The foot asks this repeatedly while it waits, long after this method has returned, so the
    // lambda holds the `Order` itself.
    data.IsThisCurrentlyDownloadingUpdate = [order = update.Order] {
        return ContentManager::IsThisCurrentlyDownloadingUpdate(order);
    };
    return data;
}

UpdateMoreInfoPanelData ShopUpdateService::GetUpdateMoreInfoPanelData(const UpdateData& update) {
    using PointerHelper::LoadLocale;
    UpdateMoreInfoPanelData data;
    data.RewardText = LoadLocale("flash:1551433990") + "<br>" + LoadLocale("flash:1551781897");
    data.DescriptionText = StringExtension::CutTo(LoadLocale(update.Description), 150);
    data.Preview = PreviewOf(update);
    return data;
}
