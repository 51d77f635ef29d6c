#pragma once
#include "gamedata/offers/ads_models.h"
#include "monetisation/ads/ads_type.h"

class AdsUserSave;

/// The name, count and limit of one place in the game that offers a video.
struct AdPlace {
    const char* PlacementName = "";  // as the advertiser knows it
    /// Today's count of videos watched at this place, and its limit; both null where videos are not counted.
    int& (*Views)(AdsUserSave&) = nullptr;
    AdsLimitItem AdsLimitData::*Limit = nullptr;

    static AdPlace Of(AdsType type);
};
