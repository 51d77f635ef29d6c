#pragma once
#include <functional>

#include "progression/updates_manager.h"
#include "ui/build/shop/updates/shop_update_item.h"

/// Works out the cards of the content updates that the shop shows.
class ShopUpdateService {
public:
    using Rows = OrderedMap<int, ShopUpdateItemData>;
    using ShowMoreInfo = std::function<void(const UpdateMoreInfoPanelData&)>;

    ShopUpdateService(std::function<void()> changeShopTabOnUpdateContent, ShowMoreInfo showUpdateMoreInfoWindow)
        : _changeShopTabOnUpdateContent(std::move(changeShopTabOnUpdateContent)),
          _showUpdateMoreInfoWindow(std::move(showUpdateMoreInfoWindow)) {}

    /// Makes the updates' cards, with their `Order` as keys: the announced update, then those that have begun. The
    /// service must outlive the cards, since their actions call it.
    Rows& GetParams();
    ShopUpdateItemData GetUpdateDataParams(const UpdateData& update) const;
    static UpdateMoreInfoPanelData GetUpdateMoreInfoPanelData(const UpdateData& update);
    /// What the foot of an update's card shows about the download. For a downloaded update, the caller fills the foot.
    static UpdateBottomElementData GetDownloadData(const UpdateData& update,
                                                   const UpdatesManager::UpdateConfig& config);

private:
    using Config = UpdatesManager::UpdateConfig;
    UpdateSplashScreenData GetSplashScreenData(const UpdateData& update, const Config& config) const;
    UpdateBottomElementData GetBottomElementData(const UpdateData& update, const Config& config) const;

    std::function<void()> _changeShopTabOnUpdateContent;
    ShowMoreInfo _showUpdateMoreInfoWindow;
    Rows _cards;
};
