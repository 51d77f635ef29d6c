/*
 * Joins the services for bank sales, offers, banners and piggy banks, and answers what concerns
 * more than one of them. Design rows tell what an offer sells, while states tell whether it runs.
 * For a payment, `GoodsOf` lists the goods to promise, `FindPaidOffer` picks the offer to pay out
 * from, and `OnPurchaseComplete` hands over to the service for that offer's type. `HasRoomFor`
 * weighs offers and bank sales together before one begins.
 */
#include "monetisation/offer_manager.h"

#include <algorithm>
#include <set>

#include "economy/events/event_listener.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "foundation/lookups/design_data.h"
#include "monetisation/offers/offer_goods.h"

Routine OfferManager::Load(GameState state) {
    Initialize(this);
    const auto* model = PointerHelper::LoadModel<OffersDataModel>();
    if (!model) co_return;
    AddService(_bank, model->OffersDataCollection(), SaveContainer.BankData);
    AddService(_offers, model->OffersDataCollection(), SaveContainer.OffersData);
    AddService(_banners, model->BigBannerDataCollection(), SaveContainer.BannersData);
    AddService(_piggyBank, model->OffersDataCollection(), SaveContainer.PiggyBankData);
    // A friend's world gets the services with their rows and save data, but they are not
    // initialised there.
    if (state != GameState::LoadFriendWorld) InitializeServices();
}

const OffersDataItem* OfferManager::GetOfferDataById(int offerId) {
    // Test offers come first, so one hides a design row with the same id. Their list never moves
    // its elements, so the returned pointer outlives later additions.
    for (const OffersDataItem& item : TestDataCollection())
        if (item.Id == offerId) return &item;
    if (const auto* model = PointerHelper::LoadModel<OffersDataModel>())
        for (const OffersDataItem& item : model->OffersDataCollection())
            if (item.Id == offerId) return &item;
    return nullptr;
}

OfferStateBase* OfferManager::GetStateById(int offerId) {
    if (OfferState* offer = Offers().GetById(offerId)) return offer;
    if (BankState* sale = Bank().GetById(offerId)) return sale;
    return PiggyBank().GetById(offerId);
}

bool OfferManager::HasRoomFor(const OfferStateBase& offer) {
    constexpr std::size_t most = 2;  // besides the piggy bank, which comes and goes by itself
    // A row may name its banner with the building or with the currency: the larger id is the one
    // that is set, and 0 means no banner.
    const auto bannerOf = [](const OffersDataItem& row) {
        return std::max(row.OfferUnitData.BigBannerId, row.OfferThemedMaterialData.BigBannerId);
    };
    if (!IntervalStateData::RunsInThisWorld(offer.OriginData.StartParams)) return false;
    // An offer that a developer tries out always begins, so that they see it.
    if (std::ranges::count(TestDataCollection(), offer.OriginData.Id, &OffersDataItem::Id) > 0) return true;
    const int banner = bannerOf(offer.OriginData);
    const auto comesWithIt = [&](const OfferStateBase& other) {
        return &other == &offer || (banner && bannerOf(other.OriginData) == banner);
    };
    // The goods of all offers on the same banner count, running or not, since these begin
    // together: a clash of one keeps this offer back too.
    std::set<int> goods = OfferGoods::SidsOf(offer.OriginData);
    for (const OfferState& other : Offers().States())
        if (comesWithIt(other)) goods.merge(OfferGoods::SidsOf(other.OriginData));
    std::set<int> running;  // offers that share a banner count as one
    bool isOnSale = false;
    const auto look = [&](const OfferStateBase& other) {
        if (comesWithIt(other) || !other.IsRunning()) return;
        const int itsBanner = bannerOf(other.OriginData);
        // Banner ids go in negated, so that banner 13 and offer 13 stay two entries. Offers 13 and
        // 14 on banner 3 both add -3, which fills one of the two places.
        running.insert(itsBanner ? -itsBanner : other.OriginData.Id);
        for (const int sid : OfferGoods::SidsOf(other.OriginData)) isOnSale |= goods.contains(sid);
    };
    std::ranges::for_each(Offers().States(), look);
    std::ranges::for_each(Bank().States(), look);
    return !isOnSale && running.size() < most;
}

bool OfferManager::CanPayOut(int offerId, const std::string& iapProductId) {
    const OffersDataItem* offer = GetOfferDataById(offerId);
    if (offer && OfferGoods::ItemOf(*offer, iapProductId)) return true;
    Log::Error("offerId - {}, with - {} can not be found", offerId, iapProductId);
    return false;
}

bool OfferManager::IsForSale(int offerId, const std::string& iapProductId) {
    if (const OfferStateBase* state = GetStateById(offerId); state && state->IsOver()) return false;
    if (const OfferState* offer = Offers().GetById(offerId))
        return !offer->IsSold(OfferGoods::ItemOf(offer->OriginData, iapProductId).value_or(0));
    const PiggyBankState* pig = PiggyBank().GetById(offerId);
    // A bank sale that is not over has neither an offer state nor a pig, so it counts as for sale
    // however often it was bought.
    return !pig || pig->IsForSale();
}

void OfferManager::RefreshState(int offerId) {
    if (OfferStateBase* offer = GetStateById(offerId)) offer->SetState();
}

int OfferManager::FindPaidOffer(int offerId, const std::string& iapProductId) {
    const auto sells = [&](const OffersDataItem& item) { return OfferGoods::ItemOf(item, iapProductId).has_value(); };
    const OffersDataItem* offer = GetOfferDataById(offerId);
    const auto* model = PointerHelper::LoadModel<OffersDataModel>();
    // The search for a substitute goes through the design data in its order, without the test
    // offers. If no row sells the product, the given id comes back.
    if ((offer && sells(*offer)) || !model) return offerId;
    const auto other = std::ranges::find_if(model->OffersDataCollection(), sells);
    return other == model->OffersDataCollection().end() ? offerId : other->Id;
}

OfferGoods::List OfferManager::GoodsOf(int offerId, const std::string& iapProductId) {
    const OffersDataItem* offer = GetOfferDataById(offerId);
    const auto item = offer ? OfferGoods::ItemOf(*offer, iapProductId) : std::nullopt;
    if (!item) return {};
    const PiggyBankState* pig = PiggyBank().GetById(offerId);
    // A piggy bank's amount depends on its state. `OfferGoods::Of` returns nothing for this type,
    // so without a state the list is empty.
    return pig ? OfferGoods::List{{StockManager::Bucks, PiggyBankService::BucksFor(*pig)}}
               : OfferGoods::Of(*offer, *item);
}

void OfferManager::OnPurchaseComplete(int offerId, const std::string& iapProductId, const OfferGoods::List& promised) {
    const OffersDataItem* offer = GetOfferDataById(offerId);
    const auto item = offer ? OfferGoods::ItemOf(*offer, iapProductId) : std::nullopt;
    if (!item) {
        // An order that names its goods is paid out even if the design data no longer has the
        // offer or its product. The event then carries no start parameters.
        if (promised.empty()) return void(CanPayOut(offerId, iapProductId));  // logs the error
        OfferGoods::Add(offerId, promised);
        PublishPurchase(offerId, nullptr, iapProductId);
    } else if (offer->OfferType == OffersDataItem::Type::Bank) {
        Bank().AddReward(*offer, *item, iapProductId, promised);
    } else if (offer->OfferType == OffersDataItem::Type::PiggyBank) {
        // The promise for a piggy bank is a single entry, its bucks, as `GoodsOf` builds it.
        PiggyBank().AddReward(iapProductId, promised.empty() ? 0 : promised.front().Count);
    } else {
        Offers().AddReward(*offer, *item, iapProductId, promised);
    }
}

void OfferManager::CloseUnfitOffers() {
    const auto close = [](const auto& service) {
        for (auto& offer : service.States()) offer.CloseIfUnfit();
    };
    close(Bank());
    close(Offers());
    close(PiggyBank());
}

void OfferManager::PublishPurchase(int offerId, const OfferBaseSaveData* record, const std::string& iapProductId) {
    EventListener::OnDataUpdate(
        OfferEventData(EventType::OfferBuy, offerId, record ? record->OfferStartParams() : std::nullopt, iapProductId));
}
