#pragma once
#include <algorithm>
#include <cstdint>

#include "server/time/unix_time.h"

/// Offers food for a video, for a minute.
// TODO: rewarded videos: offer it when the food runs low, and pay. Until then only drives do (`do food-video SECONDS`).
class BonusVideoService {
public:
    bool IsFoodAdsAvailable() const { return FoodTimer() > 0; }
    /// Seconds for which it still stands.
    int FoodTimer() const { return int(std::max<std::int64_t>(UnixTime::GetRemainingTimeProcess(_endTime), 0)); }
    void OfferFor(int seconds) { _endTime = UnixTime::NowTime() + seconds; }

private:
    std::int64_t _endTime = 0;
};
