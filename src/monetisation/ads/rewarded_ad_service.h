#pragma once
#include <functional>

#include "engine/core/event.h"
#include "monetisation/ads/ads_type.h"

class IAdvertiser;

/// Shows videos for which the player is rewarded. Of all that the advertiser reports of a video, only the first outcome
/// counts:
///
///     if (!AdsManager::RewardedAd().Show(AdsType::Food, this, [this] { Pay(); }, [this] { OfferAgain(); })) ...
class RewardedAdService : public Watched {
public:
    /// A video's end raises one of the two, and then empties both.
    Event<> OnComplete, OnSkipped;
    /// A video takes the game off the screen; the return from it is no return of the player.
    bool IsAdShowing = false;

    bool IsReady() const;
    /// Buttons for a video are there while this holds: whoever watches one still has his.
    bool IsOffered() const { return IsReady() || IsAdShowing; }
    /// False without a video: then the player is told, and the subscribers are dropped, so that a later video does not
    /// reward them.
    bool Show(AdsType type);
    /// The bank's video for a currency.
    bool Show(int sid);
    /// Shows a video for these two handlers. False without a video: then neither is ever called.
    bool Show(AdsType type, const Watched* owner, std::function<void()> onComplete,
              std::function<void()> onSkipped = {});

    /// For developers: the advertiser looks whether it is set up well, and tells the log.
    void ValidateIntegration() const;

    /// For each new save, which may be another player's.
    void Initialize();

private:
    void Listen();
    void End(Event<>& outcome);

    IAdvertiser* _advertiser = nullptr;  // null in a build that has none
    bool _awaitsOutcome = false;
};
