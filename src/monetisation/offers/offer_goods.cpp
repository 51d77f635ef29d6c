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
    for (const TItem& item : items) keys.push_back(item.*key);
    return keys;
}

TransactionContext BoughtIn(const OffersDataItem& offer) {
    return {.EventType = EventType::OfferBuy, .Target = offer.Id};
}

void AddMaterials(const OffersDataItem& offer, std::vector<ScriptableIntInt> materials) {
    StockManager::Transaction().Add(
        {.Materials = std::move(materials), .IsUnlimited = true, .TransactionContext = BoughtIn(offer)});
}

void AddBuilding(int sid, bool isMaxLevel) {
    const auto* entry = isMaxLevel ? PointerHelper::LoadModel<ShopUnitDataModel>()->GetItem(sid) : nullptr;
    UnitData unit(sid);
    unit.SetIsNew(true);
    unit.SetLevel(entry ? std::max(entry->LevelCount, 1) : 1);
    UnitsManager::PushToStock(std::move(unit));
}

void AddRewardPopUp(const OffersDataItem& offer) {
    std::vector<ScriptableIntInt> materials;
    for (const ScriptableIntInt& reward : offer.PopUpOfferData.Rewards)
        if (AdminDataHelper::IsUnit(reward.Key))
            AddBuilding(reward.Key, offer.PopUpOfferData.IsMaxLevel);
        else
            materials.push_back(reward);
    AddMaterials(offer, std::move(materials));
}

/// The open bank changes its counter when the pack has flown there.
void AddBankPack(const OffersDataItem& offer, const BankOfferItemData& pack) {
    StockManager::Transaction().Add({.Materials = {{offer.BankOfferData.MaterialSid, pack.Amount}},
                                     .IsNeedToRefresh = !WindowManager::IsWindowOpen<BankV2Window>(),
                                     .TransactionContext = BoughtIn(offer)});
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
    if (found == products.end()) return std::nullopt;
    return std::size_t(found - products.begin());
}

std::set<int> SidsOf(const OffersDataItem& offer) {
    std::set<int> sids{offer.OfferUnitData.UnitSid, offer.OfferThemedMaterialData.MaterialSid,
                       offer.BankOfferData.MaterialSid};
    const auto add = [&](const std::vector<ScriptableIntInt>& goods) {
        for (const ScriptableIntInt& one : goods) sids.insert(one.Key);
    };
    add(offer.OfferMaterialPackData.Materials);
    add(offer.PopUpOfferData.Rewards);
    for (const FirstPaymentItemData& item : offer.FirstPayment.FirstPaymentItem) {
        add(item.MSid);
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
    int count =
        record.CountPurchase() * (amountIn(offer.PopUpOfferData.Rewards) + (offer.OfferUnitData.UnitSid == sid));
    const std::vector<FirstPaymentItemData>& items = offer.FirstPayment.FirstPaymentItem;
    for (std::size_t i = 0; i < items.size(); ++i)
        if (record.CountPurchase() > 0 && record.IsSoldOut(i)) count += amountIn(items[i].MSid);
    return count;
}

bool AreForAllTowns(const OffersDataItem& offer) {
    return std::ranges::all_of(SidsOf(offer), [](int sid) {
        const MaterialDataItem* material = AdminDataHelper::GetMaterialData(sid);
        return material && material->ForGlobalStock;
    });
}

void Add(const OffersDataItem& offer, std::size_t item) {
    switch (offer.OfferType) {
        case Type::MaterialsPack:
            return AddMaterials(offer, offer.OfferMaterialPackData.Materials);
        case Type::Unit:
            return AddBuilding(offer.OfferUnitData.UnitSid, offer.OfferUnitData.IsMaxLevel);
        case Type::ThemedMaterial:
            return AddMaterials(offer, {{offer.OfferThemedMaterialData.MaterialSid,
                                         offer.OfferThemedMaterialData.Items.at(item).Amount}});
        case Type::Bank:
            return AddBankPack(offer, offer.BankOfferData.Items.at(item));
        case Type::PopUp:
            return AddRewardPopUp(offer);
        case Type::FirstPayment:
            AddMaterials(offer, offer.FirstPayment.FirstPaymentItem.at(item).MSid);
            return AddBucks(offer, offer.FirstPayment.FirstPaymentItem.at(item).BucksCount);
        case Type::PiggyBank:
            return;
    }
}

void AddBucks(const OffersDataItem& offer, int count) {
    AddMaterials(offer, {{StockManager::Bucks, count}});
}

}  // namespace OfferGoods
