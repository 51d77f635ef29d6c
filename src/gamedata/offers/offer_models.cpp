/*
 * Lists the offer models, with those for A/B tests and videos, for OfferModels' caller.
 */
#include "gamedata/design_models.h"
#include "gamedata/offers/ads_models.h"
#include "gamedata/offers/offers_data_model.h"

std::vector<DesignModelType> OfferModels() {
    return DesignModelTypes<OffersDataModel, AbTestModel, AdsLimitModel, AdvertisingModel, WatchAdsModel>();
}
