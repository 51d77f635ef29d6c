#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "monetisation/offers/offer_services.h"

/// Shows offers in their time, to the players they are meant for.
// TODO: offers: start, keep and end them.
class OfferManager final : public Representative<OfferManager>, public IManager {
public:
    static OffersService& Offers() { return Instance()->_offers; }
    static BankService& Bank() { return Instance()->_bank; }
    static const PiggyBankService& PiggyBank() { return Instance()->_piggyBank; }

    Routine Load(GameState) override {
        Initialize(this);
        co_return;
    }

private:
    OffersService _offers;
    BankService _bank{_offers};
    PiggyBankService _piggyBank{_offers};
};
