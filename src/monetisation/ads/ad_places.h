#pragma once
#include "gamedata/offers/ads_models.h"
#include "monetisation/ads/ads_type.h"

class AdsUserSave;

/// The counts, limits and names that belong to one place of the game at which a video is offered.
struct AdPlace {
    const char* PlacementName = "";  // as the advertiser knows it
    /// Today's count of the videos watched at this place, and their limit; both null where videos are not counted.
    int& (*Views)(AdsUserSave&) = nullptr;
    AdsLimitItem AdsLimitData::*Limit = nullptr;

    static AdPlace Of(AdsType type);
};
