#pragma once
#include <list>
#include <string>

#include "monetisation/offers/bank_service.h"
#include "monetisation/offers/banner_service.h"
#include "monetisation/offers/offers_service.h"
#include "monetisation/offers/piggy_bank_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// Shows offers in their time, to the players they are meant for, and pays out what was bought of them. In a friend's
/// world there are no offers.
///
///     for (OfferState* pack : OfferManager::Offers().GetSortedMaterialOffers()) ...
class OfferManager final : public IntervalDrivenManager<OfferManager, OfferUserSave> {
public:
    static BankService& Bank() { return Instance()->_bank; }
    static OffersService& Offers() { return Instance()->_offers; }
    static BannerService& Banners() { return Instance()->_banners; }
    static PiggyBankService& PiggyBank() { return Instance()->_piggyBank; }

    /// The design data of an offer, even if the offer has run out; null for an unknown one.
    static const OffersDataItem* GetOfferDataById(int offerId);
    /// The state of an offer, a bank sale or a piggy bank; null for one that has run out.
    static OfferStateBase* GetStateById(int offerId);

    /// Whether an offer may begin now, in a world where the player sees it. Only two offers with an end run at once,
    /// and they never sell the same goods, so that players do not see two prices for one thing. Offers that share a
    /// banner count as one, and begin together.
    static bool HasRoomFor(const OfferStateBase& offer);

    /// Whether the offer is known and sells this product. Logs an error otherwise.
    [[nodiscard]] static bool CanPayOut(int offerId, const std::string& iapProductId);
    /// Whether the offer can still be bought. It cannot when its time is over, when it is sold only once and was bought
    /// or has a payment on its way, or when it is a piggy bank that is nearly empty.
    static bool IsForSale(int offerId, const std::string& iapProductId);
    /// Works out the state of an offer anew, after a change to its payments.
    static void RefreshState(int offerId);
    /// The offer from which a payment is paid out: the given one, as long as it sells what was paid for. Designers may
    /// have removed it since: then the first offer that sells the product, which is the bank's usual one.
    static int FindPaidOffer(int offerId, const std::string& iapProductId);
    /// The goods that players are promised when they order this offer's product.
    static OfferGoods::List GoodsOf(int offerId, const std::string& iapProductId);
    /// Gives the player the goods of a paid purchase: those that were promised, if the order names them. Only
    /// `IapManager` calls this, and makes sure that it happens once.
    static void OnPurchaseComplete(int offerId, const std::string& iapProductId, const OfferGoods::List& promised);
    /// Ends the offers that were only meant for players who have never paid.
    static void CloseUnfitOffers();
    /// Publishes that something was bought from an offer. `record` is null for an offer that has run out.
    static void PublishPurchase(int offerId, const OfferBaseSaveData* record, const std::string& iapProductId);

    /// The offers that developers have added in this run of the game to try them out, and how many seconds such sales
    /// and banners last.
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
