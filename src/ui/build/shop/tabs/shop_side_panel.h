#pragma once
#include <functional>
#include <map>

#include "engine/ui/controls/scroll_view.h"
#include "shop/shop_tab.h"

class SideButtonShop;

/// The shop's tabs as a column, each with its number of new items, for windows with room at their side. The panel needs
/// a `ScrollView` on its own object.
class ShopSidePanel : public Component {
public:
    struct InitialParams {
        std::function<void(ShopTab)> OnShopTabChange;
    };
    void InitialInitialize(const InitialParams& params);
    void Initialize();

private:
    void Select(ShopTab tab);

    std::map<ShopTab, Ref<SideButtonShop>> _buttons;
    ShopTab _currentShopTab = ShopTab::Update;
};
