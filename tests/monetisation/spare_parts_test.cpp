/*
 * Tries out parts of the offers, the VIP status and the store names: showing a pop-up on request,
 * reading and counting VIP records, and translating store names. The fixture prepares the game for
 * the first two, while the last needs no game and runs as a plain test.
 */
#include "engine/core/json.h"
#include "engine/scene/object.h"
#include "monetisation/offer_manager.h"
#include "monetisation/store/app_store.h"
#include "monetisation/vip_manager.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/offers/popups/pop_up_offer_window.h"
#include "ui/offers/popups/pop_up_panel_base.h"

namespace {

/// What stands ready for screens and builds that come later: nothing else plays it yet.
class SpareMonetisation : public GameTest {
protected:
    SpareMonetisation() { Play("do gifts quiet ; do offers shown ; wait 0.1"); }
};

TEST_F(SpareMonetisation, AnOfferCanBeShownOutOfItsTime) {
    // An unknown id has to throw rather than show nothing.
    EXPECT_THROW(OfferManager::Offers().ActivatePopUpOfferAndShow(777), std::invalid_argument);
    OfferManager::Offers().ActivatePopUpOfferAndShow(37);
    Play("wait shown offer37 ; wait 0.5");

    auto& page = *WindowManager::Get<PopUpOfferWindow>()->GetObject().GetBelow<PopUpPanelBase>();
    const Object& title = *page.GetObject().Find("title");
    const Vec2 target = title.WorldPosition();
    // The page must start elsewhere, or its arrival at the title would prove no movement.
    EXPECT_NE(page.GetObject().WorldPosition(), target);
    const Sequence move = page.DoMoveScalableRoot(title);
    Wait(0.5);
    EXPECT_EQ(page.GetObject().WorldPosition(), target);
}

TEST_F(SpareMonetisation, TheVipStatusCountsVideosAndIsReadFromTheLaterKey) {
    VipDataUser record;
    // The text holds both keys with different values, and 2 has to win over 3. The stored count of
    // 9 gives way to the real number of entries, which is 1 after one addition.
    FromJson(R"({"_currentVipStatus":3,"SpentDollars":7,"CurrentVipStatus":2,"ToVisualizeVipStatusesCount":9})",
             record);
    EXPECT_EQ(record.CurrentVipStatus(), 2);
    record.AddVisualizeVipStatuses(2);
    EXPECT_TRUE(record.ToVisualizeVipStatusesContains(2));
    EXPECT_NE(record.ToText().find(R"("ToVisualizeVipStatusesCount":1)"), std::string::npos);

    // The bucks are taken away again, yet the 150 must remain on record.
    Play("do give 5 150 ; do take 5 150");
    VipManager::ClearToVisualizeVipStatuses();
    EXPECT_EQ(VipManager::LastOpenedVipStatusSpentDollars(), 150);
    EXPECT_EQ(VipManager::AdvertisingCoeff(), 1);
    Restart();
    EXPECT_EQ(VipManager::CurrentVipStatus(), 1);
    EXPECT_EQ(VipManager::AdvertisingCoeff(), 1);
}

TEST(SpareStore, OnlyAndroidHasAndroidStores) {
    using namespace AppStoreToAndroidStoreConverter;
    EXPECT_EQ(ToAndroidStore(AppStore::AmazonAppStore), AndroidStore::AmazonAppStore);
    EXPECT_THROW(ToAndroidStore(AppStore::NotSpecified), std::out_of_range);
}

}  // namespace
