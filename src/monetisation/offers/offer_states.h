#pragma once
#include "gamedata/offers/offers_data_model.h"
#include "monetisation/offers/offer_save_data.h"
#include "progression/time_windows/interval_state_data.h"

// The states of offers, bank sales and the piggy bank, which tell whether each is open now. Each state pairs the design
// data (`OriginData`) with the player's record (`SaveData`), and lives from one load to the next: windows on the screen
// keep a `Ref` or the id.

class OfferStateBase : public IntervalStateData {
public:
    using Data = OffersDataItem;
    OfferStateBase(const OffersDataItem& item, OfferBaseSaveData& save)
        : IntervalStateData(item, save), OriginData(item), _save(save) {}

    const OffersDataItem& OriginData;

    /// When the offer ends, in Unix seconds.
    std::int64_t EndTime() const { return StartTime() + OriginData.Duration; }
    /// How long the offer still runs; 0 for one that is over, or endless.
    std::int64_t SecondsLeft() const;
    /// Whether the offer had an end, which has passed.
    bool IsOver() const { return StartTime() != 0 && OriginData.Duration != 0 && SecondsLeft() == 0; }
    /// Whether the offer is running, even while the player is in another world.
    virtual bool IsRunning() const;
    void SetStartEventParams(const OfferStartParams& cause) override { _save.SetOfferStartParams(cause); }

    /// Notes that the player has seen the offer. Only the first time counts.
    void SetViewed();

protected:
    /// Whether the offer is open now and meant for this player: some are only for players who have paid, others only
    /// for those who have not.
    bool IsCurrent() const override;
    void Publish(EventType event) const;

private:
    OfferBaseSaveData& _save;
};

/// An offer of a pack, a building or a currency, a pop-up offer, or one for the first payment. The last two open their
/// window by themselves.
class OfferState final : public OfferStateBase {
public:
    using Save = OfferSaveData;
    static constexpr int NoBanner = -1;
    OfferState(const OffersDataItem& item, OfferSaveData& save);

    OfferSaveData& SaveData;

    bool IsRunning() const override;
    /// Whether an item that can be bought only once was bought, or has a payment on its way.
    bool IsSold(std::size_t item) const;
    /// Whether all items of the offer can be bought only once, and are sold.
    bool IsSoldByLimit() const;
    bool IsValidForAbTest() const;
    /// Whether the offer's design data names the world in which the player is.
    bool IsListed() const;

    int BannerId() const;
    bool IsUnitOfferForBanner(int bannerId) const;
    bool IsThemedMaterialOfferForBanner(int bannerId) const;
    /// Whether the offer's banner is open now. Also true for an offer without a banner.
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
    /// Begins a new cycle of the piggy bank when the last one and its pause are over.
    PiggyBankState(const OffersDataItem& item, PiggyBankSaveData& save);

    PiggyBankSaveData& SaveData;

    /// Whether the piggy bank holds enough to be sold, and no payment for it is on its way.
    bool IsForSale() const;
    bool IsPaymentOnItsWay() const;
    bool IsFull() const { return SaveData.BucksInPiggyBank() >= OriginData.PiggyBankOfferData.Bucks.Reward.Second; }
    /// Adds the bucks for one delivered order, unless the piggy bank is full. The last order may overfill it.
    void Feed();
    void SetState() override;
};

using BannerState = IntervalStateOf<BigBannerDataItem, BannerSaveData>;
