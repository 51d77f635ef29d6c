/*
 * Checks the shop's order of paying and handing over, and that its windows do not cover what the
 * player needs to see.
 */
#include "economy/stock/stock_manager.h"
#include "engine/app/sight.h"
#include "engine/ui/canvases.h"
#include "engine/ui/rect_transform.h"
#include "shop/shop_manager.h"
#include "support/game_test.h"

class ShopTest : public GameTest {};

TEST_F(ShopTest, NothingIsHandedOverBeforeItIsPaid) {
    constexpr int Cottage = 57, Coins = 3;
    Play("do gifts quiet ; do have 3 100");
    ShopManager::SetCurrentShopTab(ShopTab::Living);
    std::vector<int> left;
    // With 100 coins the first 60 can be paid and the second cannot. The callback notes the stock
    // at the moment of handing over: 40 shows that the price was already taken.
    for (const int price : {60, 60}) {
        ShopManager::SetDataForBuildingOnAMapAvailableForPurchasing(Cottage, ShopManager::Cost{{Coins, price}}, 0);
        ShopManager::BuyConfirmation([&] { left.push_back(StockManager::Data().Count(Coins)); });
    }
    EXPECT_EQ(left, std::vector{40}) << "and nothing when the stock cannot pay";
    EXPECT_EQ(StockManager::Data().Count(Coins), 40);
}

TEST_F(ShopTest, WhatAsksForASecondTapLeavesTheGoodsInSight) {
    Play("do gifts quiet ; do have 5 50 ; do shop Pack ; wait 1 ; tap item801/price ; wait 0.6");
    const auto area = [](const char* path) { return RectTransform::Of(*Sight::Find(path))->WorldBounds(); };
    EXPECT_FALSE(area("currencyTip").Overlaps(area("item801/contents")));
}

TEST_F(ShopTest, TheCountersHideNoNameOnATablet) {
    Canvases::Get().SetScreen({1024, 768});
    Play("do gifts quiet ; do shop-at 313 ; wait 1.5 ; tap item313/picture ; wait 0.5");
    const auto area = [](const char* path) { return RectTransform::Of(*Sight::Find(path))->WorldBounds(); };
    // Heights grow upwards, so the top of the title has to stay below the bottom of the counter.
    EXPECT_LT(area("ShopWindow/info/titleBack").Max.y, area("MainDashboard/coins").Min.y);
}
