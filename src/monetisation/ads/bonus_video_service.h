#pragma once
#include "engine/core/event.h"

class EventData;

/// Offers food for a video when the player's food runs low: for a minute, and once after each start of the game.
class BonusVideoService : public Watched {
public:
    static constexpr int FoodBonus = 200, OfferSeconds = 60;

    bool IsFoodAdsAvailable() const { return _isFoodAdsAvailable; }
    /// For how many more seconds food is offered for a video.
    int FoodTimer() const { return _foodTimer; }
    /// Pays the food for a watched video, and ends the offer.
    void GetFoodBonus();

    /// Offers food for a video as soon as the player's food is low. Called when the first world is loaded.
    void Initialize();
    /// Offers food for a video for this many seconds from now, even if the offer runs already.
    void OfferFor(int seconds);

private:
    void HandleEvent(const EventData& event);
    void OnFoodVideoTimer();
    void ResetFoodTimer();

    bool _isFoodAdsAvailable = false;
    int _foodTimer = OfferSeconds;
};
