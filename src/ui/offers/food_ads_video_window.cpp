/*
 * Offers food for a video and closes the window once the food has flown. `OfferVideo` sets the
 * button from two conditions, that a video is ready and that none has been started, and runs again
 * whenever the offers change. `_isStarted` goes back to false when the video is skipped, but stays
 * true after a reward, so the button remains off while the food flies.
 */
#include "ui/offers/food_ads_video_window.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "monetisation/ads_manager.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/shows_world.h"
#include "world/world_manager.h"

void FoodAdsVideoPanel::Initialize() {
    _icon->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Food));
    _amount->SetText(fmt::format("x{}", BonusVideoService::FoodBonus));
    // The same panel can be opened again after a watched video, which left this true.
    _isStarted = false;
    OfferVideo();
    ShowsWorld(*this, {Shown::Offers}, [this] { OfferVideo(); });
}

void FoodAdsVideoPanel::OfferVideo() {
    _adsButton->SetInteractable(!_isStarted && AdsManager::RewardedAd().IsReady());
}

void FoodAdsVideoPanel::CleanUp() {
    // The callbacks given to `Show` capture `this`, so they must not stay subscribed once the
    // panel is closed.
    AdsManager::RewardedAd().OnComplete.Unsubscribe(this);
    AdsManager::RewardedAd().OnSkipped.Unsubscribe(this);
}

void FoodAdsVideoPanel::OnAdsButtonClick() {
    _adsButton->SetInteractable(false);
    const auto onSkipped = [this] {
        _isStarted = false;
        OfferVideo();
    };
    _isStarted = AdsManager::RewardedAd().Show(
        AdsType::Food, this, [this] { GetAdsReward(); }, onSkipped);
    const ScriptableIntInt reward{WorldManager::WorldData().Constant.Food, BonusVideoService::FoodBonus};
    EventListener::OnDataUpdate(AdsEventData(EventType::StartWatchAds, {reward}, AdsType::Food));
}

void FoodAdsVideoPanel::GetAdsReward() {
    // The bonus is taken before the flight starts, so it does not depend on the effect reaching
    // its end.
    AdsManager::BonusVideo().GetFoodBonus();
    UiRewardV2FxSystem::Play(WorldManager::WorldData().Constant.Food, *_icon, true, CloserOfWindow(*this));
}

void FoodAdsVideoPanel::Describe(Fields<FoodAdsVideoPanel>& f) {
    f("icon", &FoodAdsVideoPanel::_icon);
    f("amount", &FoodAdsVideoPanel::_amount);
    f("adsButton", &FoodAdsVideoPanel::_adsButton);
    f.Method("OnAdsButtonClick", &FoodAdsVideoPanel::OnAdsButtonClick);
}

void FoodAdsVideoWindow::Describe(Fields<FoodAdsVideoWindow>& f) {
    f.Base<IWindow>();
    f("panel", &FoodAdsVideoWindow::_panel);
    f("art", &FoodAdsVideoWindow::_art);
}
