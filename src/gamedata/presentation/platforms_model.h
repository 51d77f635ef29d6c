/*
 * Keeps one record for each app store, with the store's keys for the secondary analytics.
 */
#pragma once
#include "gamedata/list_model.h"

struct SecondaryAnalyticsData {
    std::string AppKey, SecretKey;
    static void Describe(auto& f) {
        f("AppKey", &SecondaryAnalyticsData::AppKey);
        f("SecretKey", &SecondaryAnalyticsData::SecretKey);
    }
};
/// What differs between the app stores that offer the game.
struct Platform {
    int PurchasingAppStore = 0;
    SecondaryAnalyticsData SecondaryAnalytics;
    static void Describe(auto& f) {
        f("PurchasingAppStore", &Platform::PurchasingAppStore);
        f("SecondaryAnalytics", &Platform::SecondaryAnalytics);
    }
};
struct PlatformsData {
    std::vector<Platform> Platforms;
    static void Describe(auto& f) { f("Platforms", &PlatformsData::Platforms); }
};
// The first argument tells ListModel where the rows are, the second which field is their key, so a
// platform is identified by its PurchasingAppStore number.
class PlatformsModel final : public ListModel<&PlatformsData::Platforms, &Platform::PurchasingAppStore> {};
