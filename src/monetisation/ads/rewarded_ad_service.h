#pragma once
#include <functional>

#include "engine/core/event.h"
#include "monetisation/ads/ads_type.h"

class IAdvertiser;

/// Shows rewarded videos. Only the first outcome that the advertiser reports of a video counts:
///
///     if (!AdsManager::RewardedAd().Show(AdsType::Food, this, [this] { Pay(); }, [this] { OfferAgain(); })) ...
class RewardedAdService : public Watched {
public:
    /// `OnComplete` or `OnSkipped` is raised when a video has ended, and then both lose their subscribers.
    Event<> OnComplete, OnSkipped;
    /// True from the start of a video until the game is back on the screen, which does not count as the player's return
    /// to the game.
    bool IsAdShowing = false;

    bool IsReady() const;
    /// Whether buttons for a video are shown: also while a video plays, so that its button is still there afterwards.
    bool IsOffered() const { return IsReady() || IsAdShowing; }
    /// Shows a video. False when there is none: then tells the player, and drops the subscribers of its end, so that no
    /// later video rewards them.
    bool Show(AdsType type);
    /// Shows the video with which players earn this currency in the bank.
    bool Show(int sid);
    /// Shows a video and calls one of the handlers when it ends. False when there is no video: then neither is ever
    /// called.
    bool Show(AdsType type, const Watched* owner, std::function<void()> onComplete,
              std::function<void()> onSkipped = {});

    /// For developers: lets the advertiser log whether it is set up well.
    void ValidateIntegration() const;

    /// Starts the advertiser's service for the player. Called for each new save, which may be another player's.
    void Initialize();

private:
    void Listen();
    void End(Event<>& outcome);

    IAdvertiser* _advertiser = nullptr;  // null in a build without an advertiser
    bool _awaitsOutcome = false;
};
