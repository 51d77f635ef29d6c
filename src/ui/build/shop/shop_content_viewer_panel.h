#pragma once
#include <optional>

#include "ui/build/shop/shop_service.h"
#include "ui/build/shop/shop_window.h"
#include "ui/build/shop/updates/shop_update_service.h"

class ShopTabDashboard;
struct PointerParamsData;

/// The body of the shop's window: its tab bar, the cards of items or of content updates, and the panels that tell more
/// about a card.
class ShopContentViewerPanel : public Component {
public:
    Routine LoadDependency(std::string assetKey);
    void InitializeByDefault();
    /// Shows the current tab of `ShopManager`. `isInit`: the window is opening. `isZeroAnchored`: from the list's
    /// beginning, unless an item is searched for.
    void TabChange(bool isInit, bool isZeroAnchored);
    /// Shows what has changed on the cards. The list stays where the player has scrolled it.
    void Refresh();
    /// Lets the player tap nothing but the price of one item.
    void SetTutorial(const std::optional<ShopWindow::TutorialParams>& params);
    void Clear();

    /// Opens the information panel at an item's card, or closes the panel when it is there already.
    void ShowShopItemMoreInfoPanel(const std::optional<ShopInfoPanelV2::Params>& params, RectTransform& card);
    void HideMoreInfoPanel();
    /// Puts the guiding hand on an item's price.
    void PointAction(PointerParamsData pointer, int purchaseIdentifier);

    static void Describe(Fields<ShopContentViewerPanel>& f);

private:
    void SetUpItemList();
    void SetUpUpdateList();
    void EmptyLists();
    void PointAtCard(int index);
    void PlaceInfoPanel(const RectTransform& card);
    void OnItemsScrolled(Vec2 position);
    static Routine TapWithFinger(Ref<RectTransform> button, float delay);

    Ref<ShopItemScrollItem> _items;
    Ref<ShopUpdateItemScrollItem> _updates;
    Ref<ShopTabDashboard> _tabs;
    Ref<ShopInfoPanelV2> _infoPanel;
    Ref<ShopUpdateMoreInfoPanel> _updateInfoPanel;

    std::optional<ShopServiceV2> _service;
    std::optional<ShopUpdateService> _shopUpdateService;
    int _activeSid = ShopManager::NoSid;  // of the item whose information panel is open
    ShopTab _shownTab = ShopTab::Living;
    float _xOffset = 0;  // where the list stood when scrolling last closed the panel
    Ref<RectTransform> _arrowTarget;
    RoutineHandle _finger;
};
