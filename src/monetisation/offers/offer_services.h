#pragma once
#include <cstdint>
#include <list>
#include <vector>

#include "engine/core/event.h"
#include "gamedata/offers/offers_data_model.h"

// What the main screen asks about offers. Answers are valid until the next change.
// TODO: offers: states that stand on time windows, start by themselves and are saved. Until then only drives start them
// (`do offer ID`).

/// One run of an offer, a sale in the bank, or the piggy bank.
struct OfferState {
    OffersDataItem OriginData;
    std::int64_t StartTime = 0;
    bool IsReviewed = false;
    bool IsSoldOutAll = false;  // every part of an offer for the first payment
    int BucksInPiggyBank = 0;

    std::int64_t SecondsLeft() const;
    bool IsCurrent() const { return OriginData.Duration == 0 || SecondsLeft() > 0; }
};

class OffersService {
public:
    /// Null for one that is not current.
    const OfferState* GetById(int id) const;
    /// Those that want an icon on the main screen.
    std::vector<const OfferState*> GetOffersMainUiBubblePanel() const;
    /// Packs, buildings and themed materials that have just begun and were not looked at.
    int NewOfferCount() const;
    std::vector<const OfferState*> GetCurrent(OffersDataItem::Type type) const;

    /// From now on, in place of an earlier run.
    OfferState& Begin(const OffersDataItem& item);

private:
    std::list<OfferState> _states;
};

class BankService {
public:
    /// Null where the permanent prices hold.
    struct Sales {
        const OfferState *Coins = nullptr, *Bucks = nullptr;
    };
    explicit BankService(const OffersService& offers) : _offers(offers) {}

    Event<> BankOfferChanged;
    Sales ActiveBankOffer() const;

private:
    const OffersService& _offers;
};

class PiggyBankService {
public:
    explicit PiggyBankService(const OffersService& offers) : _offers(offers) {}
    /// Null while none is current.
    const OfferState* ActivePiggyBank() const;

private:
    const OffersService& _offers;
};
