#pragma once
#include <list>
#include <string>

#include "monetisation/offers/bank_service.h"
#include "monetisation/offers/banner_service.h"
#include "monetisation/offers/offers_service.h"
#include "monetisation/offers/piggy_bank_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// Shows offers in their time, to the players they are meant for, and pays out what was bought of them. In a friend's
/// world there are none.
///
///     for (OfferState* pack : OfferManager::Offers().GetSortedMaterialOffers()) ...
class OfferManager final : public IntervalDrivenManager<OfferManager, OfferUserSave> {
public:
    static BankService& Bank() { return Instance()->_bank; }
    static OffersService& Offers() { return Instance()->_offers; }
    static BannerService& Banners() { return Instance()->_banners; }
    static PiggyBankService& PiggyBank() { return Instance()->_piggyBank; }

    /// The design row, also of an offer that has run out; null for an unknown one.
    static const OffersDataItem* GetOfferDataById(int offerId);
    /// Of whichever service has it; null for one that has run out.
    static OfferStateBase* GetStateById(int offerId);

    /// Whether it may begin now, where the player sees it. Only so much is on sale for a time at once, and nothing of
    /// it twice, so that no price lies beside another one for the same thing. What shares a banner comes together.
    static bool HasRoomFor(const OfferStateBase& offer);

    /// That offer is known and sells that product. Otherwise it logs an error.
    [[nodiscard]] static bool CanPayOut(int offerId, const std::string& iapProductId);
    /// Its time is not over. Neither was it the only one and has been bought, or will be by a payment that is on its
    /// way, nor is the piggy bank nearly empty.
    static bool IsForSale(int offerId, const std::string& iapProductId);
    /// After a change to its payments.
    static void RefreshState(int offerId);
    /// That offer, as long as it sells what was paid for. Designers may have removed it since: then the first one that
    /// does, which is the bank's usual one.
    static int FindPaidOffer(int offerId, const std::string& iapProductId);
    /// What an order of it promises.
    static OfferGoods::List GoodsOf(int offerId, const std::string& iapProductId);
    /// Gives the goods of a paid purchase: those that were promised, if the order tells. Only `IapManager` calls it,
    /// which sees to it that this happens once.
    static void OnPurchaseComplete(int offerId, const std::string& iapProductId, const OfferGoods::List& promised);
    /// Ends what was only meant for those who have never paid.
    static void CloseUnfitOffers();
    /// For the services. `record` is null for an offer that has run out.
    static void PublishPurchase(int offerId, const OfferBaseSaveData* record, const std::string& iapProductId);

    /// What developers have added in this run, and for how many seconds their sales and banners last.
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
