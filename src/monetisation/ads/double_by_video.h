#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"
#include "monetisation/ads/ads_type.h"

class Watched;

/// Shows the video that doubles a reward, and tells analytics. One of the two handlers runs when the video ends, unless
/// `owner` is gone. False when there is no video: then neither handler ever runs.
bool DoubleByVideo(AdsType type, std::vector<ScriptableIntInt> reward, const Watched* owner,
                   std::function<void()> onWatched, std::function<void()> onSkipped);
