#include "ui/build/shop/shop_start.h"

#include "engine/app/operations.h"
#include "shop/lock_check_service.h"
#include "ui/build/shop/shop_content_viewer_panel.h"
#include "ui/build/shop/tabs/shop_side_panel.h"
#include "ui/build/shop/tabs/shop_tab_dashboard.h"
#include "ui/build/shop/tabs/side_button_shop.h"
#include "ui/framework/windows/window_manager.h"

namespace {

void OpenShopOnTab(const Words& words) {
    const std::optional<ShopTab> tab = FromName<ShopTab>(words.Text(0));
    if (!tab) throw std::runtime_error("the shop has no such tab");
    ShopManager::OpenShopWindow(*tab);
}

std::vector<int> SidsIn(const Words& words) {
    std::vector<int> sids;
    for (int i = 0; words.Has(i); ++i) sids.push_back(words.Int(i));
    return sids;
}

void RequireOffer(bool isOffered) {
    if (!isOffered) throw std::runtime_error("the shop does not offer that");
}

/// Opens the shop as the tutorial does, with a finger at the one item that can be bought.
void GuideThroughShop(const Words& words) {
    const int sid = words.Int(0);
    RequireOffer(ShopManager::SetOpenShopParams({sid}, false));
    ShopWindow::Params params;
    params.TutorialParams = {5, sid, [sid] { ShopServiceV2::BuyDefaultPresetPosition(sid); }};
    WindowManager::AddUnique<ShopWindow>(WindowPriority::High, std::move(params));
}

Json DescribeShop() {
    Json cards = Json::array();
    if (WindowManager::IsWindowOpen<ShopWindow>())
        if (const auto* list = WindowManager::Get<ShopWindow>()->GetObject().GetBelow<ShopItemScrollItem>())
            for (const ShopItem* card : list->GetItems()) cards.push_back(card->Sid());
    return {{"tab", NameOf(ShopManager::CurrentShopTab())},
            {"cards", cards},
            {"purchase", ShopManager::SidOfPurchasedUnitOnMap()}};
}

Json DescribeShopItem(const Words& words) {
    const LockCheckService locks = LockCheckService(words.Int(0)).Calculate();
    Json reasons = Json::array();
    if (locks.IsLockedByInstanceLimit) reasons.push_back("limit");
    if (locks.IsLockedByInfra) reasons.push_back("building");
    if (locks.IsLockedByHapLevel) reasons.push_back("happiness");
    if (locks.IsLockedByExpLevel) reasons.push_back("level");
    return {{"locks", reasons},
            {"count", locks.InstanceCountText},
            {"why", locks.LockDescription},
            {"new", ShopManager::NewUnitsService().IsUnitNewInShop(words.Int(0))}};
}

}  // namespace

void StartShop() {
    Atlases::Get().Load("shop", Atlases::Pixels::WhenDrawn);  // the shop's templates name these pictures

    ComponentTypes& types = ComponentTypes::Get();
    types.Register<ShopWindow, ShopContentViewerPanel>();
    types.Register<ShopItem, ShopItemScrollItem, ShopInfoPanelV2, LockedPanelV2>();
    types.Register<ShopTabDashboard, ShopSidePanel, SideButtonShop>();
    types.Register<ShopUpdateItem, ShopUpdateItemScrollItem, ShopUpdateMoreInfoPanel>();
    types.Register<SplashScreenElement, SplashScreenViewElement, BottomElement>();

    Operations& operations = Operations::Get();
    operations.AddAction("shop TAB", OpenShopOnTab);
    operations.AddAction("shop-at SID...",
                         [](const Words& words) { RequireOffer(ShopManager::OpenShopWindow(SidsIn(words), true)); });
    operations.AddAction("shop-at-any SID...", [](const Words& words) {
        RequireOffer(ShopManager::OpenShopWindowByPrioritiesFromRandom(SidsIn(words)));
    });
    operations.AddAction("shop-guide SID", GuideThroughShop);
    operations.AddAction("shop-unlock SID", [](const Words& words) { ShopManager::UnlockBuilding(words.Int(0)); });
    operations.AddQuestion("shop", DescribeShop);
    operations.AddQuestion("shop-item SID", DescribeShopItem);
}
