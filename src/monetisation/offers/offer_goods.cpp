/*
 * Translates between an offer's design row, its products and the goods that a player receives.
 * `ItemOf` turns a product into the index of an item, and `Of` lists that item's goods, which an
 * order can promise. `Add` puts them into the stock, materials through a transaction and buildings
 * as new units. In such a list, a `Level` above 0 marks a building. Every transaction made here
 * names the offer as its target.
 */
#include "monetisation/offers/offer_goods.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/offers/offers_data_model.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "monetisation/offers/offer_save_data.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/offers/offer_windows.h"
#include "units/unit_data.h"
#include "units/units_manager.h"

namespace OfferGoods {
namespace {

using Type = OffersDataItem::Type;

template <class TItem>
std::vector<std::string> KeysOf(const std::vector<TItem>& items, std::string TItem::*key) {
    std::vector<std::string> keys;
    // The order of the items has to stay, since `ItemOf` uses a position in this list as the
    // item's index.
    for (const TItem& item : items) keys.push_back(item.*key);
    return keys;
}

TransactionContext BoughtIn(int offerId) {
    return {.EventType = EventType::OfferBuy, .Target = offerId};
}

void AddMaterials(int offerId, std::vector<ScriptableIntInt> materials) {
    StockManager::Transaction().Add(
        {.Materials = std::move(materials), .IsUnlimited = true, .TransactionContext = BoughtIn(offerId)});
}

OrderedGoods Building(int sid, bool isMaxLevel) {
    const auto* entry = isMaxLevel ? PointerHelper::LoadModel<ShopUnitDataModel>()->GetItem(sid) : nullptr;
    // The level is at least 1, even without a shop entry or with a `LevelCount` of 0, because
    // `Add` takes an entry of level 0 for a material. With a `LevelCount` of 5, the building gets
    // level 5 if `isMaxLevel` is set, else 1.
    return {sid, 1, entry ? std::max(entry->LevelCount, 1) : 1};
}

void AddBuilding(const OrderedGoods& building) {
    UnitData unit(building.Sid);
    unit.SetIsNew(true);
    unit.SetLevel(building.Level);
    UnitsManager::PushToStock(std::move(unit));
}

/// Puts a pack from the bank into the stock. While the bank's window is open, the counter waits until the pack's icon
/// has flown there.
void AddBankPack(const OffersDataItem& offer, const BankOfferItemData& pack) {
    StockManager::Transaction().Add({.Materials = {{offer.BankOfferData.MaterialSid, pack.Amount}},
                                     .IsNeedToRefresh = !WindowManager::IsWindowOpen<BankV2Window>(),
                                     .TransactionContext = BoughtIn(offer.Id)});
}

}  // namespace

std::vector<std::string> ProductsOf(const OffersDataItem& offer) {
    switch (offer.OfferType) {
        case Type::MaterialsPack:
            return {offer.OfferMaterialPackData.PlatformPriceKey};
        case Type::Unit:
            return {offer.OfferUnitData.PlatformPriceKey};
        case Type::ThemedMaterial:
            return KeysOf(offer.OfferThemedMaterialData.Items, &ThemedMaterialItemData::NewPlatformPriceKey);
        case Type::Bank:
            return KeysOf(offer.BankOfferData.Items, &BankOfferItemData::PlatformPriceKey);
        case Type::PopUp:
            return {offer.PopUpOfferData.PlatformPriceKey};
        case Type::FirstPayment:
            return KeysOf(offer.FirstPayment.FirstPaymentItem, &FirstPaymentItemData::PlatformPriceKey);
        case Type::PiggyBank:
            return {offer.PiggyBankOfferData.PlatformPriceKey};
    }
    return {};
}

std::optional<std::size_t> ItemOf(const OffersDataItem& offer, std::string_view iapProductId) {
    const std::vector<std::string> products = ProductsOf(offer);
    const auto found = std::ranges::find(products, iapProductId);
    // If two items share a product, the first one is found.
    if (found == products.end()) return std::nullopt;
    return std::size_t(found - products.begin());
}

std::set<int> SidsOf(const OffersDataItem& offer) {
    // Reads the fields of every kind of offer without asking for the type. Those that a row leaves
    // at 0 put a 0 into the set, which is erased at the end.
    std::set<int> sids{offer.OfferUnitData.UnitSid, offer.OfferThemedMaterialData.MaterialSid,
                       offer.BankOfferData.MaterialSid};
    const auto add = [&](const std::vector<ScriptableIntInt>& goods) {
        for (const ScriptableIntInt& one : goods) sids.insert(one.Key);
    };
    add(offer.OfferMaterialPackData.Materials);
    add(offer.PopUpOfferData.Rewards);
    for (const FirstPaymentItemData& item : offer.FirstPayment.FirstPaymentItem) {
        add(item.MSid);
        // Bucks are a separate number in the row, not one of the item's materials.
        if (item.BucksCount > 0) sids.insert(StockManager::Bucks);
    }
    sids.erase(0);
    return sids;
}

int CountBought(const OffersDataItem& offer, const OfferSaveData& record, int sid) {
    const auto amountIn = [sid](const std::vector<ScriptableIntInt>& goods) {
        const auto found = std::ranges::find(goods, sid, &ScriptableIntInt::Key);
        return found == goods.end() ? 0 : found->Value;
    };
    // The comparison adds 1 if the offer sells this building. Two purchases of a pop-up offer with
    // 3 of this sid give 2 * (3 + 0) = 6.
    int count =
        record.CountPurchase() * (amountIn(offer.PopUpOfferData.Rewards) + (offer.OfferUnitData.UnitSid == sid));
    // These items are sold singly, so each sold one counts once, whatever the number of purchases.
    // With 5 in the first item and 10 in the second, and only the second sold, this adds 10.
    const std::vector<FirstPaymentItemData>& items = offer.FirstPayment.FirstPaymentItem;
    for (std::size_t i = 0; i < items.size(); ++i)
        if (record.CountPurchase() > 0 && record.IsSoldOut(i)) count += amountIn(items[i].MSid);
    return count;
}

// Types with a single product ignore `item`. For the others it has to come from `ItemOf` for the
// same row, as `at` throws beyond the end.
List Of(const OffersDataItem& offer, std::size_t item) {
    const PopUpOfferData& popUp = offer.PopUpOfferData;
    List goods;
    const auto add = [&](const std::vector<ScriptableIntInt>& materials) {
        for (const ScriptableIntInt& one : materials)
            goods.push_back(AdminDataHelper::IsUnit(one.Key) ? Building(one.Key, popUp.IsMaxLevel)
                                                             : OrderedGoods{one.Key, one.Value});
    };
    switch (offer.OfferType) {
        case Type::MaterialsPack:
            add(offer.OfferMaterialPackData.Materials);
            break;
        case Type::Unit:
            return {Building(offer.OfferUnitData.UnitSid, offer.OfferUnitData.IsMaxLevel)};
        case Type::ThemedMaterial:
            return {{offer.OfferThemedMaterialData.MaterialSid, offer.OfferThemedMaterialData.Items.at(item).Amount}};
        case Type::Bank:
            return {{offer.BankOfferData.MaterialSid, offer.BankOfferData.Items.at(item).Amount}};
        case Type::PopUp:
            add(popUp.Rewards);
            break;
        case Type::FirstPayment:
            add(offer.FirstPayment.FirstPaymentItem.at(item).MSid);
            // An item without bucks adds no entry, rather than one with a count of 0.
            if (const int bucks = offer.FirstPayment.FirstPaymentItem.at(item).BucksCount)
                goods.push_back({StockManager::Bucks, bucks});
            break;
        // The amount lies in the piggy bank's state, not in the row, so `OfferManager::GoodsOf`
        // works it out.
        case Type::PiggyBank:
            break;
    }
    return goods;
}

namespace {
bool IsForAllTowns(int sid) {
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
    // A sid without material data does not count as for all towns.
    return material && material->ForGlobalStock;
}
}  // namespace

bool AreForAllTowns(const OffersDataItem& offer) {
    // An offer whose row names no goods passes, since `all_of` holds for an empty set.
    return std::ranges::all_of(SidsOf(offer), IsForAllTowns);
}
bool AreForAllTowns(const List& goods) {
    return std::ranges::all_of(goods, IsForAllTowns, &OrderedGoods::Sid);
}

void Add(const OffersDataItem& offer, std::size_t item, const List& promised) {
    const List goods = Of(offer, item);
    // The promise wins over the row: if a player ordered 100 and the row now says 120, they get
    // 100. An empty or equal promise goes on to the lines below.
    if (!promised.empty() && promised != goods) return Add(offer.Id, promised);
    if (offer.OfferType == Type::Bank) return AddBankPack(offer, offer.BankOfferData.Items.at(item));
    if (offer.OfferType != Type::FirstPayment) return Add(offer.Id, goods);
    AddMaterials(offer.Id, offer.FirstPayment.FirstPaymentItem.at(item).MSid);
    AddBucks(offer, offer.FirstPayment.FirstPaymentItem.at(item).BucksCount);
}

void Add(int offerId, const List& promised) {
    std::vector<ScriptableIntInt> materials;
    // Buildings go into the stock one by one, while materials are gathered for a single
    // transaction.
    for (const OrderedGoods& one : promised)
        if (one.Level > 0)
            AddBuilding(one);
        else
            materials.push_back({one.Sid, one.Count});
    AddMaterials(offerId, std::move(materials));
}

void AddBucks(const OffersDataItem& offer, int count) {
    AddMaterials(offer.Id, {{StockManager::Bucks, count}});
}

}  // namespace OfferGoods
