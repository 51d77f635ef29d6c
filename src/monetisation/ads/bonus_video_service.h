#pragma once
#include "engine/core/event.h"

class EventData;

/// Offers food for a video when it runs low: for a minute, and once after each start of the game.
class BonusVideoService : public Watched {
public:
    static constexpr int FoodBonus = 200, OfferSeconds = 60;

    bool IsFoodAdsAvailable() const { return _isFoodAdsAvailable; }
    /// Seconds for which it still stands.
    int FoodTimer() const { return _foodTimer; }
    /// The video's reward, which ends the offer.
    void GetFoodBonus();

    /// When the first world is loaded.
    void Initialize();
    /// Begins the offer, or gives the running one so many seconds.
    void OfferFor(int seconds);

private:
    void HandleEvent(const EventData& event);
    void OnFoodVideoTimer();
    void ResetFoodTimer();

    bool _isFoodAdsAvailable = false;
    int _foodTimer = OfferSeconds;
};
