#pragma once
#include "gamedata/offers/offers_data_model.h"
#include "monetisation/offers/offer_save_data.h"
#include "progression/time_windows/interval_state_data.h"

// The time windows of what is sold. Each pairs a design row (`OriginData`) with the player's record (`SaveData`), and
// lives from one load to the next: windows keep a `Ref` or the id.

/// What offers, bank sales and the piggy bank have in common.
class OfferStateBase : public IntervalStateData {
public:
    using Data = OffersDataItem;
    OfferStateBase(const OffersDataItem& item, OfferBaseSaveData& save)
        : IntervalStateData(item, save), OriginData(item), _save(save) {}

    const OffersDataItem& OriginData;

    /// In Unix seconds.
    std::int64_t EndTime() const { return StartTime() + OriginData.Duration; }
    /// 0 for one that is over, or endless.
    std::int64_t SecondsLeft() const;
    /// It had an end, which has passed.
    bool IsOver() const { return StartTime() != 0 && OriginData.Duration != 0 && SecondsLeft() == 0; }
    /// Its time is now, also while the player is in another world.
    virtual bool IsRunning() const;
    void SetStartEventParams(const OfferStartParams& cause) override { _save.SetOfferStartParams(cause); }

    /// The player sees it, which counts once.
    void SetViewed();

protected:
    /// Also: it is meant for this player, who has paid before or has not.
    bool IsCurrent() const override;
    void Publish(EventType event) const;

private:
    OfferBaseSaveData& _save;
};

/// A pack, a building, themed materials, a pop-up offer or one for the first payment. The last two open their window
/// by themselves.
class OfferState final : public OfferStateBase {
public:
    using Save = OfferSaveData;
    static constexpr int NoBanner = -1;
    OfferState(const OffersDataItem& item, OfferSaveData& save);

    OfferSaveData& SaveData;

    bool IsRunning() const override;
    /// That item could be bought only once, and was, or will be by a payment that is on its way.
    bool IsSold(std::size_t item) const;
    /// All its items.
    bool IsSoldByLimit() const;
    bool IsValidForAbTest() const;
    /// Its row names the world in which the player is.
    bool IsListed() const;

    int BannerId() const;
    bool IsUnitOfferForBanner(int bannerId) const;
    bool IsThemedMaterialOfferForBanner(int bannerId) const;
    /// Its banner is current, or it needs none.
    bool IsBannerActive() const;

    void ShowPopUpOffer(IntervalState state) const;

private:
    bool IsOneTime() const;
    bool IsCurrent() const override;
    void ShowFirstPaymentOffer(IntervalState state);
    void OpenFirstPaymentWindow() const;
    void HandleStart(IntervalState state) const;
};

/// The bank's packs of one currency: its permanent prices, or a sale.
class BankState final : public OfferStateBase {
public:
    using Save = BankSaveData;
    BankState(const OffersDataItem& item, BankSaveData& save);

    BankSaveData& SaveData;

    bool IsPermanent() const { return OriginData.BankOfferData.IsPermanent; }
    int MaterialSid() const { return OriginData.BankOfferData.MaterialSid; }
    void SetState() override;
};

class PiggyBankState final : public OfferStateBase {
public:
    using Save = PiggyBankSaveData;
    /// Begins a new cycle when the last one and its pause are over.
    PiggyBankState(const OffersDataItem& item, PiggyBankSaveData& save);

    PiggyBankSaveData& SaveData;

    /// It holds enough, and no payment for it is on its way.
    bool IsForSale() const;
    bool IsPaymentOnItsWay() const;
    bool IsFull() const { return SaveData.BucksInPiggyBank() >= OriginData.PiggyBankOfferData.Bucks.Reward.Second; }
    /// Adds one order's bucks unless it is full; the last ones may go beyond that.
    void Feed();
    void SetState() override;
};

using BannerState = IntervalStateOf<BigBannerDataItem, BannerSaveData>;
