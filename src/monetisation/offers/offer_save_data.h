#pragma once
#include <optional>
#include <vector>

#include "economy/events/event_records.h"
#include "progression/time_windows/interval_driven_save_data.h"
#include "save/save_object.h"

// What the player's save keeps of offers, sales, banners and the piggy bank.

class ReviewableIntervalDrivenSaveData : public IntervalDrivenSaveData {
public:
    /// Whether the player has seen the offer or banner.
    bool IsReviewed() const { return _isReviewed; }
    void SetReviewed(bool value) { Change(_isReviewed, value); }
    static void Describe(Fields<ReviewableIntervalDrivenSaveData>& f);

private:
    bool _isReviewed = false;
};

class OfferBaseSaveData : public ReviewableIntervalDrivenSaveData {
public:
    /// The event that started the offer this time; no value once something was bought from it.
    const std::optional<::OfferStartParams>& OfferStartParams() const { return _startParams; }
    void SetOfferStartParams(std::optional<::OfferStartParams> value) { Change(_startParams, value); }
    static void Describe(Fields<OfferBaseSaveData>& f);

private:
    std::optional<::OfferStartParams> _startParams;
};

using BankSaveData = OfferBaseSaveData;
using BannerSaveData = ReviewableIntervalDrivenSaveData;

/// Whether an item of an offer is sold out. Stored as a plain flag, but a type of its own, as a vector of flags hands
/// out no addresses.
struct SoldOutMark {
    bool IsSet = false;
    friend bool operator==(SoldOutMark, SoldOutMark) = default;
};

class OfferSaveData : public OfferBaseSaveData {
public:
    int CountPurchase() const { return _countPurchase; }
    void SetCountPurchase(int value) { Change(_countPurchase, value); }

    /// Whether one item of an offer for the first payment is sold out. An item that the record does not know yet counts
    /// as sold out once anything was bought.
    bool IsSoldOut(std::size_t index) const;
    void SetSoldOut(std::size_t index);
    /// Gives a new offer's record a "sold out" mark for each item.
    void EnsureSubOffers(std::size_t count);
    static void Describe(Fields<OfferSaveData>& f);

private:
    int _countPurchase = 0;
    std::vector<SoldOutMark> _isSubOfferSoldOut;  // only for offers for the first payment
};

class PiggyBankSaveData : public OfferBaseSaveData {
public:
    int BucksInPiggyBank() const { return _bucksInPiggyBank; }
    void SetBucksInPiggyBank(int value) { Change(_bucksInPiggyBank, value); }
    static void Describe(Fields<PiggyBankSaveData>& f);

private:
    int _bucksInPiggyBank = 0;
};

class OfferUserSave final : public SaveRecord<OfferUserSave> {
public:
    std::vector<BankSaveData> BankData;
    std::vector<OfferSaveData> OffersData;
    std::vector<BannerSaveData> BannersData;
    std::vector<PiggyBankSaveData> PiggyBankData;

    std::string GetSaveKey() const override { return SaveKeys::User("OfferManager"); }
    static void Describe(Fields<OfferUserSave>& f);
};
