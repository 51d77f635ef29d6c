/*
 * Waits for the stock of food to run low, then keeps an offer open for a number of timer ticks.
 * `Initialize` either makes the offer at once or listens for removals from the stock, and
 * `OfferFor` ends that listening. The offer closes when its time runs out or when `GetFoodBonus`
 * pays.
 */
#include "monetisation/ads/bonus_video_service.h"

#include <utility>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "gamedata/world/world_characteristic_model.h"
#include "monetisation/ads_manager.h"
#include "monetisation/offers/offer_announcements.h"
#include "server/time/timer.h"
#include "tutorial/tutorial_manager.h"
#include "world/world_manager.h"

namespace {
// This amount still counts as low: 19 brings the offer, 20 does not.
constexpr int LowFood = 19;

int FoodOfThisWorld() {
    return WorldManager::WorldData().Constant.Food;
}
}  // namespace

void BonusVideoService::Initialize() {
    // When the limit is already reached, removals are not listened to either, so the stock brings
    // no offer later.
    if (!AdsManager::Limit().Check(AdsType::Food)) return;
    if (StockManager::Data().Count(FoodOfThisWorld()) <= LowFood) return OfferFor(OfferSeconds);
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

/// Offers food when a removal leaves little in the stock. The event comes before the removal, so the removed food is
/// subtracted here.
void BonusVideoService::HandleEvent(const EventData& event) {
    const auto* removal = event.Event == EventType::RemoveFromStock ? event.As<StockRemoveEventData>() : nullptr;
    if (!removal || removal->Sid != FoodOfThisWorld() || TutorialManager::IsTutorialActive()) return;
    // With 25 in the stock, removing 6 leaves 19 and brings the offer, while removing 5 leaves 20
    // and does not.
    if (StockManager::Data().Count(removal->Sid) - removal->Amount <= LowFood) OfferFor(OfferSeconds);
}

void BonusVideoService::OfferFor(int seconds) {
    // This is what keeps low food from bringing a second offer.
    EventListener::DataUpdate().Unsubscribe(this);
    _foodTimer = seconds;
    // An offer that runs already has its tick subscribed, so only its time is set anew. A second
    // subscription would count down twice as fast.
    if (!std::exchange(_isFoodAdsAvailable, true)) Timer::OnTick().Subscribe(this, [this] { OnFoodVideoTimer(); });
    OfferAnnouncements::RefreshMainScreen();
}

void BonusVideoService::OnFoodVideoTimer() {
    if (--_foodTimer <= 0) ResetFoodTimer();
}

void BonusVideoService::ResetFoodTimer() {
    _isFoodAdsAvailable = false;
    Timer::OnTick().Unsubscribe(this);
    EventListener::DataUpdate().Unsubscribe(this);
    OfferAnnouncements::RefreshMainScreen();
}

void BonusVideoService::GetFoodBonus() {
    // The offer ends before the food is paid, so listeners to the events below no longer find it
    // open.
    ResetFoodTimer();
    const std::vector<ScriptableIntInt> reward{{FoodOfThisWorld(), FoodBonus}};
    StockManager::Transaction().Add({.Materials = reward, .IsUnlimited = true});
    EventListener::OnDataUpdate(AdsEventData(EventType::GetAdsReward, reward, AdsType::Food));
    AdsManager::Limit().SetViewed(AdsType::Food);
}
