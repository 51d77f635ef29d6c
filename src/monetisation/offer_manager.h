#pragma once
#include <list>
#include <string>

#include "monetisation/offers/bank_service.h"
#include "monetisation/offers/banner_service.h"
#include "monetisation/offers/offers_service.h"
#include "monetisation/offers/piggy_bank_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// Shows offers to the players they are meant for, and pays out what was bought. A friend's world has no offers.
///
///     for (OfferState* pack : OfferManager::Offers().GetSortedMaterialOffers()) ...
class OfferManager final : public IntervalDrivenManager<OfferManager, OfferUserSave> {
public:
    static BankService& Bank() { return Instance()->_bank; }
    static OffersService& Offers() { return Instance()->_offers; }
    static BannerService& Banners() { return Instance()->_banners; }
    static PiggyBankService& PiggyBank() { return Instance()->_piggyBank; }

    /// The design data of an offer, even one that has run out; null for an unknown one.
    static const OffersDataItem* GetOfferDataById(int offerId);
    /// The state of an offer, a bank sale or a piggy bank; null for one that has run out.
    static OfferStateBase* GetStateById(int offerId);

    /// Whether an offer may begin now, in a world where the player sees it. Only two offers with an end run at once,
    /// and never for the same goods, so that players do not see two prices. Offers that share a banner count as one,
    /// and begin together.
    static bool HasRoomFor(const OfferStateBase& offer);

    /// Whether the offer is known and sells this product. Logs an error otherwise.
    [[nodiscard]] static bool CanPayOut(int offerId, const std::string& iapProductId);
    /// Whether the offer can still be bought: not after its end, nor a one-time offer that was bought or has a payment
    /// on its way, nor a piggy bank that is nearly empty.
    static bool IsForSale(int offerId, const std::string& iapProductId);
    /// Works out the state of an offer anew, after a change to its payments.
    static void RefreshState(int offerId);
    /// The offer from which a payment is paid out: the given one if it still sells the product, else the first that
    /// does, which is the bank's usual one.
    static int FindPaidOffer(int offerId, const std::string& iapProductId);
    /// The goods promised to players who order this offer's product.
    static OfferGoods::List GoodsOf(int offerId, const std::string& iapProductId);
    /// Gives the player the goods of a paid purchase: the promised ones, if the order names them. Only `IapManager`
    /// calls this, once for each purchase.
    static void OnPurchaseComplete(int offerId, const std::string& iapProductId, const OfferGoods::List& promised);
    /// Ends the offers for players who have never paid.
    static void CloseUnfitOffers();
    /// Publishes a purchase from an offer. `record` is null for an offer that has run out.
    static void PublishPurchase(int offerId, const OfferBaseSaveData* record, const std::string& iapProductId);

    /// Offers that developers try out in this run of the game, and how many seconds such sales and banners last.
    static std::list<OffersDataItem>& TestDataCollection() { return Instance()->_testDataCollection; }
    static constexpr int TestDuration = 120;

    Routine Load(GameState state) override;

private:
    std::list<OffersDataItem> _testDataCollection;
    BankService _bank;
    OffersService _offers;
    BannerService _banners;
    PiggyBankService _piggyBank;
};
