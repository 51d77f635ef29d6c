#pragma once
#include "gamedata/list_model.h"
#include "gamedata/names.h"

// What the bank, the shop for currencies and food, sells and gives away.

struct AdminBankItemData {
    int Sid = 0, Order = 0;
    std::string Preview, Title;
    int OutSid = 0, Amount = 0;
    int PriceInDollars = 0;  // in bucks
    static void Describe(auto& f) {
        using I = AdminBankItemData;
        f("ID", &I::Sid);
        f("Order", &I::Order, MayBeNegative);
        f("Preview", &I::Preview, NamesPicture);
        f("Title", &I::Title);
        f("OutSid", &I::OutSid);
        f("Amount", &I::Amount);
        f("PriceInDollars", &I::PriceInDollars);
    }
};
struct VipData {
    int Id = 0;  // the VIP status
    std::string Description;
    int TargetDollarsAmount = 0;  // bucks to spend to reach this status
    int RewardItemSid = 0, RewardItemAmount = 0;
    static void Describe(auto& f) {
        using V = VipData;
        f("stage", &V::Id);
        f("Description", &V::Description);
        f("bucks", &V::TargetDollarsAmount);
        f("RewardItemSid", &V::RewardItemSid);
        f("RewardItemAmount", &V::RewardItemAmount);
        f("bonus", &V::RewardItemSid, ByHand | NamesGift);
    }
};
struct BankData {
    std::vector<AdminBankItemData> FoodBankData;
    std::vector<VipData> VipDatas;
    static void Describe(auto& f) {
        f("FoodBankData", &BankData::FoodBankData);
        f("VipDatas", &BankData::VipDatas);
    }
};
class BankDataModel final : public ScriptableObjectBase<BankData, BankData> {};

/// A pack of food in the master storage, the design data's list of all things. The game itself reads the packs in
/// `BankData`.
struct EnergyDataItem {
    int sId = 0;
    int OutSid = 0, Amount = 0;
    int Price = 0;  // the sid of the material in which the pack is paid
    std::string View;
    static void Describe(auto& f) {
        using E = EnergyDataItem;
        f("ID", &E::sId);
        f("out", &E::OutSid, NamesThing);
        f("count", &E::Amount);
        f("notPrice", &E::Price);
        f("view", &E::View, NamesPicture);
    }
};
struct EnergyData {
    std::vector<EnergyDataItem> dataList;
    static void Describe(auto& f) { f("dataList", &EnergyData::dataList); }
};
class EnergyDataModel final : public ListModel<&EnergyData::dataList, &EnergyDataItem::sId> {};

/// An amount of a currency that the bank gives away, for nothing or for watching a video.
struct CurrencyWatchAddDataItem {
    enum class Type { Free, RewardedVideo, None };
    int Id = 0, Order = 0;
    Type ActionType = Type::Free;
    int CurrencySid = 0, Amount = 0;
    int CoolDown = 0;  // seconds until the bank gives it again
    static void Describe(auto& f) {
        using C = CurrencyWatchAddDataItem;
        f("Id", &C::Id);
        f("Order", &C::Order, MayBeNegative);
        f("ActionType", &C::ActionType);
        f("CurrencySid", &C::CurrencySid, NamesThing);
        f("Amount", &C::Amount);
        f("CoolDown", &C::CoolDown);
    }
};
struct CurrencyWatchAddData {
    std::vector<CurrencyWatchAddDataItem> WatchAddDataItems;
    static void Describe(auto& f) { f("WatchAddDataItems", &CurrencyWatchAddData::WatchAddDataItems); }
};
class CurrencyWatchAddDataModel final
    : public ListModel<&CurrencyWatchAddData::WatchAddDataItems, &CurrencyWatchAddDataItem::CurrencySid> {
public:
    const CurrencyWatchAddData& GetData() const { return _collection; }
};
