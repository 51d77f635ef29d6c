/*
 * Gives test scripts commands to drive and inspect offers, purchases and videos, and registers the
 * component types of the monetisation screens. StartMonetisation hands each group of commands to
 * the shared Operations. Actions change something, such as an offer's start or the behaviour of
 * the simulated app store and advertiser, and questions answer with JSON facts. The words after a
 * command's name reach its handler as Words, counted from 0. Handlers look up their managers only
 * when they run, so the managers need not be loaded yet when the commands are added.
 */
#include "monetisation/monetisation_start.h"

#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "monetisation/ab_test_manager.h"
#include "monetisation/ads_manager.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_announcements.h"
#include "monetisation/offers/offer_goods.h"
#include "monetisation/popup_window_manager.h"
#include "monetisation/popups/main_items.h"
#include "monetisation/simulated/simulated_advertiser.h"
#include "monetisation/simulated/simulated_app_store.h"
#include "monetisation/simulated/simulated_screens.h"
#include "monetisation/store/purchase_validation_window.h"
#include "monetisation/vip_manager.h"
#include "server/time/unix_time.h"

namespace {

// Turns the null of a failed lookup into an exception, so that a wrong id in a script stops the
// command before it changes anything.
template <class T>
T& Known(T* found) {
    if (!found) throw std::runtime_error("there is none with that id");
    return *found;
}

/// Starts an offer, a gift or the like for a test script, to end after the seconds in the command's second word, if
/// any.
void BeginWindow(IntervalStateData& window, const Words& words) {
    // Moves the start into the past so that only the wanted seconds remain: with a Duration of
    // 3600 and 60 asked for, the window began 3540 seconds ago. Without a second word it starts
    // now and lasts its full Duration.
    window.StartAt(UnixTime::NowTime() - (words.Has(1) ? window.BaseOriginData.Duration - words.Int(1) : 0));
    OfferAnnouncements::RefreshMainScreen();
}

// ---- offers

Json OfferFacts(const Words& words) {
    // Facts for any kind of offer come first. An id is then looked up among the piggy banks and
    // the ordinary offers, and only a match adds the keys that belong to that kind.
    const int id = words.Int(0);
    const OfferStateBase& state = Known(OfferManager::GetStateById(id));
    Json facts{{"state", NameOf(state.State())}, {"left", state.SecondsLeft()}};
    if (const PiggyBankState* pig = OfferManager::PiggyBank().GetById(id))
        facts["bucks"] = pig->SaveData.BucksInPiggyBank();
    if (const OfferState* offer = OfferManager::Offers().GetById(id)) {
        facts["purchases"] = offer->SaveData.CountPurchase();
        // One flag for each item, in the order of FirstPaymentItem. The key is made by the first
        // push, so an offer without items has no "sold" at all.
        for (std::size_t i = 0; i < offer->OriginData.FirstPayment.FirstPaymentItem.size(); ++i)
            facts["sold"].push_back(offer->SaveData.IsSoldOut(i));
    }
    return facts;
}

Json ListedOffers() {
    const auto ids = [](const auto& states) {
        // Starts as an array, so that a list without offers is still answered as an empty list.
        Json list = Json::array();
        for (const auto* state : states) list.push_back(state->OriginData.Id);
        return list;
    };
    // An empty bank slot is reported as id 0.
    const auto id = [](const Ref<BankState>& slot) { return slot ? slot->OriginData.Id : 0; };
    const ActiveBankOffer& bank = OfferManager::Bank().ActiveBankOffer();
    return {{"coins", id(bank.Coins)},
            {"bucks", id(bank.Bucks)},
            {"icons", ids(OfferManager::Offers().GetOffersMainUiBubblePanel())},
            {"packs", ids(OfferManager::Offers().GetSortedMaterialOffers())},
            {"banners", ids(OfferManager::Banners().GetCollection())},
            {"gifts", ids(PopupWindowManager::RewardOnTimer().CurrentStates())},
            {"new", OfferManager::Offers().NewOfferCount()}};
}

void AddOfferOperations(Operations& operations) {
    operations.AddAction("offer ID [SECONDS]", [](const Words& words) {
        BeginWindow(Known(OfferManager::GetStateById(words.Int(0))), words);
    });
    operations.AddAction("banner ID [SECONDS]", [](const Words& words) {
        BeginWindow(Known(OfferManager::Banners().GetById(words.Int(0))), words);
    });
    // Any word other than "shown" counts as quiet.
    operations.AddAction("offers quiet|shown",
                         [](const Words& words) { Doorkeeper::Get().Set({Unasked::Offer}, words.Text(0) == "shown"); });
    operations.AddAction("start-gift ID [SECONDS]", [](const Words& words) {
        BeginWindow(Known(PopupWindowManager::RewardOnTimer().GetById(words.Int(0))), words);
    });
    operations.AddQuestion("offer ID", OfferFacts);
    operations.AddQuestion("offers", ListedOffers);
}

// ---- purchases

void BuyOffer(const Words& words) {
    // ITEM counts from 0 and defaults to the first product; an index beyond the list makes at()
    // throw. The purchase takes the same path as one from a button, with all the refusals of
    // PurchaseAction, and may still be under way when this returns. The question "app-store" tells
    // what was paid.
    const auto products = OfferGoods::ProductsOf(Known(OfferManager::GetOfferDataById(words.Int(0))));
    IapManager::PurchaseAction(products.at(std::size_t(words.Has(1) ? words.Int(1) : 0)), words.Int(0));
}

Json AppStoreBook() {
    Json offers = Json::array();
    int unconfirmed = 0;
    for (const SimulatedAppStore::Entry& entry : SimulatedAppStore::Instance().Book()) {
        offers.push_back(entry.Purchase.Order.OfferId);
        // Adds 1 for an entry that is not confirmed and 0 otherwise. IapManager confirms a
        // purchase only after its goods are stored, so a purchase just paid out may still count
        // here.
        unconfirmed += !entry.IsConfirmed;
    }
    return {{"paid", offers}, {"unconfirmed", unconfirmed}};
}

void AddPurchaseOperations(Operations& operations) {
    operations.AddAction("buy-offer ID [ITEM]", BuyOffer);
    operations.AddAction("app-store ask|pay|cancel|fail|late|twice|deaf|off [SECONDS]", [](const Words& words) {
        SimulatedAppStore& store = SimulatedAppStore::Instance();
        store.Mode = words.Enum<SimulatedAppStore::Behaviour>(0);
        // Set by each use of the command, so a delay from an earlier one does not linger: without
        // SECONDS it becomes a whole day.
        store.Delay = words.Has(1) ? words.Number(1) : UnixTime::TwentyFourHoursInSeconds;
    });
    operations.AddAction("app-store-currency CODE RATE", [](const Words& words) {
        // The script names the currency first, but Rate takes the number first, hence the swapped
        // words.
        SimulatedAppStore::Instance().Rate = {words.Number(1), words.Text(0)};
    });
    operations.AddAction("app-store-report OFFER PRODUCT", [](const Words& words) {
        // The order is given no goods. For such an order IapManager has to find the offer by its
        // id and product, and with OFFER 0 it tries the offer of the purchase under way.
        SimulatedAppStore::Instance().ReportPayment({.ProductId = words.Text(1), .OfferId = words.Int(0)});
    });
    operations.AddQuestion("app-store", AppStoreBook);
}

// ---- videos and the player

Json VideoFacts() {
    const BonusVideoService& food = AdsManager::BonusVideo();
    // "food" is 0 when no food video is available; the timer is read only when there is one.
    return {{"ready", AdsManager::RewardedAd().IsReady()},
            {"placement", SimulatedAdvertiser::Instance().Heard().LastPlacement},
            {"food", food.IsFoodAdsAvailable() ? food.FoodTimer() : 0}};
}

// "paying" turns true once IapManager has paid out a purchase. "group" is an empty text for a
// player without a selected test group.
Json PayerFacts() {
    return {{"paying", UserManager::IsPaying()},
            {"spent", VipManager::SpentDollarsAmount()},
            {"vip", VipManager::CurrentVipStatus()},
            {"group", AbTestManager::AbTestHandler().MarkWithSelectedGroup().value_or("")}};
}

void AddVideoOperations(Operations& operations) {
    operations.AddAction("video shown|watched|skipped|failed|twice|closed-first|none [COUNT]", [](const Words& words) {
        using Behaviour = SimulatedAdvertiser::Behaviour;
        // Handled before the word is read as a Behaviour, because "none" means a count of 0
        // videos; Shown merely fills the parameter. For the other words COUNT defaults to 1.
        if (words.Text(0) == "none") return SimulatedAdvertiser::Instance().Provide(Behaviour::Shown, 0);
        SimulatedAdvertiser::Instance().Provide(words.Enum<Behaviour>(0), words.Has(1) ? words.Int(1) : 1);
    });
    operations.AddAction("food-video SECONDS",
                         [](const Words& words) { AdsManager::BonusVideo().OfferFor(words.Int(0)); });
    operations.AddQuestion("videos", VideoFacts);
}

}  // namespace

// Has to run before a script uses any of these commands.
void StartMonetisation() {
    ComponentTypes::Get().Register<PurchaseValidationWindow, AppStoreSheet, AdvertPlacard, MainTimeBonusItem>();

    Operations& operations = Operations::Get();
    AddOfferOperations(operations);
    AddPurchaseOperations(operations);
    AddVideoOperations(operations);
    operations.AddQuestion("payer", PayerFacts);
}
