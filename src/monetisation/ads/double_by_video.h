#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"
#include "monetisation/ads/ads_type.h"

class Watched;

/// Shows the video that doubles a reward, and tells analytics. One of the two handlers runs when it ends, unless
/// `owner` is gone. False without a video: then neither does, now or with a later one.
bool DoubleByVideo(AdsType type, std::vector<ScriptableIntInt> reward, const Watched* owner,
                   std::function<void()> onWatched, std::function<void()> onSkipped);
