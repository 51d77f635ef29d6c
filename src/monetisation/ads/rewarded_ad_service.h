#pragma once
#include <functional>
#include <optional>

#include "engine/core/event.h"
#include "engine/scene/routine.h"
#include "monetisation/ads/ads_type.h"

/// Shows videos for which the player is rewarded:
///
///     if (!AdsManager::RewardedAd().Show(AdsType::Food, this, [this] { Pay(); }, [this] { OfferAgain(); })) ...
// TODO: rewarded videos: the advertiser, and `AdsManager::SetAdShowing` while its video has the screen. Until then
// there is a video only when a drive has set its outcome.
class RewardedAdService {
public:
    enum class Outcome { Watched, Skipped };

    /// A video's end raises one of the two, and then empties both.
    Event<> OnComplete, OnSkipped;

    bool IsReady() const { return _nextOutcome.has_value(); }
    /// Without a video nothing happens, and the handlers stay for a later one.
    void Show(AdsType type);
    /// The bank's video for a currency.
    void Show(int sid);
    /// Shows a video for these two handlers. False without a video: then neither is ever called.
    bool Show(AdsType type, const Watched* owner, std::function<void()> onComplete,
              std::function<void()> onSkipped = {});

    /// There is one video, which ends so; no value takes it away.
    void SetNextOutcome(std::optional<Outcome> outcome) { _nextOutcome = outcome; }

private:
    Routine Play(Outcome outcome);

    std::optional<Outcome> _nextOutcome;
    RoutineHost _video;
};
