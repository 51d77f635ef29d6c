#pragma once
#include "monetisation/ads/ads_type.h"
#include "save/save_object.h"

/// How many videos the player has watched today.
class AdsUserSave final : public SaveRecord<AdsUserSave> {
public:
    struct BankAdsUserSave {
        int Coins = 0, Backs = 0, Food = 0;
        static void Describe(Fields<BankAdsUserSave>& f);
    };
    BankAdsUserSave Bank;
    int ViewedAds = 0, ViewedFood = 0, ViewedUnitInteraction = 0;

    using SaveRecord::SetDirty;
    std::string GetSaveKey() const override { return SaveKeys::User("AdsManager"); }
    static void Describe(Fields<AdsUserSave>& f);
};

/// Counts today's videos at each place of the game, against the design data's limits. Functions with the `sid` of a
/// currency are about the video that earns it in the bank.
class AdvertisingLimitService {
public:
    explicit AdvertisingLimitService(AdsUserSave& save) : _saveContainer(save) {}

    /// Whether the player may watch one more video today.
    bool Check(AdsType type) const;
    bool Check(int sid) const;
    void SetViewed(AdsType type);
    void SetViewed(int sid);
    /// Sets the counts of today's videos to 0 for a new day.
    void RefreshAllAdsCounters();

private:
    AdsUserSave& _saveContainer;
};
