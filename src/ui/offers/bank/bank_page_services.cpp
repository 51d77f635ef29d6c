/*
 * Builds the cards for coins, bucks and food, and carries out what their buttons do.
 * `GetParamsByDefault` lists the packs, while `GetActionType` and `GetParams` describe the extra
 * item, which is free or earned by a video. The buttons' actions capture the service itself, so it
 * has to live as long as cards can call them. Purchases and videos end later, in callbacks, and
 * report through `OnGoodsCame`, `OnNotStarted` and `OnVideoSkipped`.
 */
#include "ui/offers/bank/bank_page_services.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "monetisation/ads/advertising_service.h"
#include "monetisation/ads_manager.h"
#include "monetisation/offer_manager.h"
#include "server/reachability/internet_reachability_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/no_internet_window.h"
#include "world/world_manager.h"

namespace {

constexpr const char* CardTitleKey = "flash:1584030460";

std::string PackAmountText(int amount) {
    return "x" + ObjectExtensions::Abbreviate(amount, 9);
}

const Sprite* PackIcon(const std::string& name) {
    return PointerHelper::LoadSprite(name, AtlasPackingTag::IC);
}

// The start of a video and the reward are published in the same form; only the event type tells
// them apart.
void PublishGift(EventType event, const CurrencyWatchAddDataItem& item) {
    const ScriptableIntInt reward{item.CurrencySid, item.Amount};
    EventListener::OnDataUpdate(AdsEventData(event, {reward}, AdsManager::ConvertSidToBankAds(item.CurrencySid)));
}

}  // namespace

// ---- the extra item

const CurrencyWatchAddDataItem* BankBaseService::GetAdDataItem() const {
    return AdvertisingService::GetCurrencyWatchAddData(Sid(), IsBankAds());
}

BankBaseService::ActionType BankBaseService::GetActionType() const {
    const CurrencyWatchAddDataItem* item = GetAdDataItem();
    // A sale suppresses the extra item. `GetParams` doesn't check for a sale and can still return
    // data then, so whoever shows the item has to go by this type.
    return item && !Sale() ? item->ActionType : ActionType::None;
}

std::optional<BankItemData> BankBaseService::GetParams() {
    const CurrencyWatchAddDataItem* item = GetAdDataItem();
    if (!item) return std::nullopt;
    return BankItemData{.Icon = ExtraIcon(),
                        .Title = PointerHelper::LoadLocale(CardTitleKey),
                        .Amount = PackAmountText(item->Amount),
                        .ButtonText = PointerHelper::LoadLocale("flash:1508404470646"),
                        .BuyButtonAction = [this] { RewardedButtonAction(); }};
}

void BankBaseService::RewardedButtonAction() {
    Log::Info("Initiate RewarderButtonAction");
    // The item is looked up again at the tap, since it may have changed or gone since the card was
    // filled.
    const CurrencyWatchAddDataItem* item = GetAdDataItem();
    if (item && item->ActionType == ActionType::Free) return AddReward(*item);
    // Without an item, or with one that is neither free nor for a video, listeners hear that
    // nothing has started.
    if (!item || item->ActionType != ActionType::RewardedVideo) return OnNotStarted.Raise();

    // The gift is copied into the callback, because the video ends later, when `item` may no
    // longer be valid. The player thus gets what was offered at the tap.
    const bool isShown = AdsManager::RewardedAd().Show(
        AdsManager::ConvertSidToBankAds(item->CurrencySid), this, [this, gift = *item] { AdsRewardComplete(gift); },
        [this] { OnVideoSkipped.Raise(); });
    // The start is published only if the video is really shown.
    isShown ? PublishGift(EventType::StartWatchAds, *item) : OnNotStarted.Raise();
}

// Runs only after a completed video, so a skipped one doesn't count as viewed. `OnGoodsCame` comes
// last, when the stock already holds the reward.
void BankBaseService::AdsRewardComplete(const CurrencyWatchAddDataItem& item) {
    if (IsBankAds()) AdsManager::Limit().SetViewed(item.CurrencySid);
    AddReward(item);
    OnGoodsCame.Raise();
}

void BankBaseService::AddReward(const CurrencyWatchAddDataItem& item) {
    StockManager::Transaction().Add({.Materials = {{item.CurrencySid, item.Amount}},
                                     .IsUnlimited = true,
                                     .IsNeedToRefresh = false,
                                     .TransactionContext = {{.EventType = EventType::GetAdsReward}}});
    PublishGift(EventType::GetAdsReward, item);
    // Free items and videos both pass through here, so each starts its cooldown once the reward is
    // given.
    AdvertisingService::SetBankAdvertisingRewardCooldown(item.Id, item.CurrencySid);
}

// ---- coins and bucks

int BankCurrencyService::Sid() const {
    return _isBucks ? StockManager::Bucks : WorldManager::WorldData().Constant.Coins;
}

const BankState* BankCurrencyService::Sale() const {
    const ActiveBankOffer sales = OfferManager::Bank().Sales();
    return (_isBucks ? sales.Bucks : sales.Coins).Get();
}

const BankState* BankCurrencyService::Permanent() const {
    const ActiveBankOffer& permanent = OfferManager::Bank().PermanentBankOffer();
    return (_isBucks ? permanent.Bucks : permanent.Coins).Get();
}

// Shows the picture of the first permanent pack, or the currency's own icon if there is no
// permanent offer or it has no packs.
const Sprite* BankCurrencyService::ExtraIcon() const {
    const BankState* offer = Permanent();
    if (!offer || offer->OriginData.BankOfferData.Items.empty()) return IconHelper::LoadIcon(Sid());
    return PackIcon(offer->OriginData.BankOfferData.Items.front().View);
}

std::vector<BankItemData> BankCurrencyService::GetParamsByDefault() {
    std::vector<BankItemData> packs;
    // A sale replaces the permanent packs, and without either offer the list stays empty.
    // `packs.size()` is read before the pack is added, so it is the pack's index: 0, 1, 2 and so
    // on.
    if (const BankState* offer = Sale() ? Sale() : Permanent())
        for (const BankOfferItemData& pack : offer->OriginData.BankOfferData.Items)
            packs.push_back(GetBankItemData(pack, offer->OriginData.Id, !offer->IsPermanent(), packs.size()));
    return packs;
}

BankItemData BankCurrencyService::GetBankItemData(const BankOfferItemData& data, int offerId, bool isSale,
                                                  std::size_t iterator) {
    BankItemData item{.Icon = PackIcon(data.View),
                      .Amount = PackAmountText(data.Amount),
                      .ProductKey = data.PlatformPriceKey,
                      .OfferId = offerId,
                      .IsSale = isSale};
    // Key and offer id are copied into the action, since `data` is a reference that the tap may
    // outlive.
    item.BuyButtonAction = [this, product = data.PlatformPriceKey, offerId] {
        _checkout.Buy({.ProductKey = product, .OfferId = offerId, .OnPaid = [this] { OnGoodsCame.Raise(); }});
    };
    // A pack that grows from 1000 to 1500 shows "+50%": 500 * 100 / 1000. The division drops
    // fractions, so 300 to 400 gives "+33%". The 64-bit type keeps the product from overflowing
    // with large amounts. Without an old amount, the discount from the data is shown instead.
    if (isSale) {
        const int before = OldAmountAt(iterator);
        // Old bucks are written in full, while coins are abbreviated. If there is nothing to
        // compare, the text stays empty and the card hides it.
        if (before > 0) item.OldAmount = _isBucks ? fmt::format("x{}", before) : PackAmountText(before);
        // During a sale the price stays the same, and the pack holds more.
        item.Discount = before > 0 ? fmt::format("+{}%", (std::int64_t(data.Amount) - before) * 100 / before)
                                   : fmt::format("-{}%", data.Discount);
    } else {
        item.Title = PointerHelper::LoadLocale(CardTitleKey);
    }
    return item;
}

// Packs are compared by position, so a sale has to list its packs in the order of the permanent
// offer. A result of 0 means that there is no counterpart.
int BankCurrencyService::OldAmountAt(std::size_t iterator) const {
    const BankState* offer = Permanent();
    const bool isKnown = offer && iterator < offer->OriginData.BankOfferData.Items.size();
    return isKnown ? offer->OriginData.BankOfferData.Items[iterator].Amount : 0;
}

// ---- food

int BankFoodService::Sid() const {
    return WorldManager::WorldData().Constant.Food;
}

const Sprite* BankFoodService::ExtraIcon() const {
    return PackIcon("QX_Food_Video");
}

std::vector<BankItemData> BankFoodService::GetParamsByDefault() {
    const BankData* bank = PointerHelper::LoadData<BankDataModel>({});
    if (!bank) return {};
    // Sorting needs a copy, as the design data is read-only here.
    std::vector<AdminBankItemData> rows = bank->FoodBankData;
    // Rows with an equal `Order` keep their order from the data.
    std::ranges::stable_sort(rows, {}, &AdminBankItemData::Order);
    std::vector<BankItemData> packs;
    for (const AdminBankItemData& row : rows)
        if (AdminDataHelper::IsFood(row.OutSid)) packs.push_back(GetItemData(row));
    return packs;
}

// No product key is set, so the card shows the price as plain text, and `Price` goes to its
// double-click handler. The action keeps its own copy of the row, since `rows` is gone by the time
// of a tap.
BankItemData BankFoodService::GetItemData(const AdminBankItemData& data) {
    return {.Icon = PackIcon(data.Preview),
            .Title = PointerHelper::LoadLocale(data.Title),
            .Amount = PackAmountText(data.Amount),
            .ButtonText = std::to_string(data.PriceInDollars),
            .Price = data.PriceInDollars,
            .BuyButtonAction = [this, data] { BuyFoodPack(data); }};
}

void BankFoodService::BuyFoodPack(const AdminBankItemData& pack) {
    // The connection check may answer after the service is gone, so both callbacks test `self`
    // before they raise an event. The exchange itself doesn't need the service and goes ahead.
    const Ref<BankFoodService> self = this;
    const auto buy = [self, pack] {
        const bool isBought = Exchange(pack);
        if (self) (isBought ? self->OnGoodsCame : self->OnNotStarted).Raise();
    };
    // No bucks are taken before the check succeeds. If it fails, listeners hear that nothing has
    // started and the player sees the window about the connection.
    InternetReachabilityManager::CheckServerConnection(buy, [self] {
        if (self) self->OnNotStarted.Raise();
        WindowManager::AddUnique<NoInternetWindow>(WindowPriority::OverOtherWindows);
    });
}

bool BankFoodService::Exchange(const AdminBankItemData& pack) {
    const ScriptableIntInt food{pack.OutSid, pack.Amount};
    TransactionService& stock = StockManager::Transaction();
    // Payment comes first: if the bucks can't be removed, the method leaves before any food is
    // added. For a pack of 500 food at 30 bucks, the stock loses 30 and then gains 500, or stays
    // as it was.
    if (!stock.Remove({.Materials = {{StockManager::Bucks, pack.PriceInDollars}},
                       .TransactionContext = {{.EventType = EventType::BuyMaterial, .AddedMaterials = {food}}}}))
        return false;
    stock.Add({.Materials = {food},
               .IsUnlimited = true,
               .IsNeedToRefresh = false,
               .TransactionContext = {{.EventType = EventType::BuyMaterial}}});
    return true;
}
