/*
 * Buys offers in a simulated app store, disturbs the purchases at many moments and compares what
 * the player owns with what the store has booked; later tests check the offers' design data for
 * missing products, untrue discounts and crowding. Purchases holds the helpers: Owned takes a
 * snapshot before the disturbance, and ExpectGoodsOfBook adds the goods of the booked purchases to
 * it and compares. HonestOffers builds on the same fixture and turns goods into bucks and bucks
 * into packs of the bank. The game is driven through text commands given to Play, and the wallet
 * amounts in them build on 25 bucks at the start.
 */
#include <gtest/gtest.h>
#include <set>

#include <algorithm>
#include <map>

#include "economy/account/user_manager.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/application.h"
#include "engine/core/random.h"
#include "engine/core/text/numbers.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "localserver/local_server.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/offers/offer_goods.h"
#include "monetisation/platform.h"
#include "monetisation/simulated/simulated_app_store.h"
#include "monetisation/store/checkout.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "support/game_test.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/offers/offer_windows.h"
#include "units/unit_data.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"

namespace {

// Pig is the id of an offer, while Sand to Bucks are sids of goods. LeastInPig is the part of the
// pig's content that GoodsOfOffers counts as bought.
constexpr int Sand = 26, Townhouse = 58, Coins = 3, Food = 4, Bucks = 5, Pig = 15, LeastInPig = 60;
constexpr const char* SmallPack = "com.corvelle.brannockmobile.bucks1";
using Goods = std::map<int, int>;

/// What the first item of an offer of each type gives, as far as these tests look.
const std::map<int, Goods> GoodsOfOffers{{10, {{Sand, 60}}},          {11, {{Townhouse, 1}}}, {12, {{Bucks, 60}}},
                                         {2, {{Bucks, 25}}},          {13, {{Bucks, 230}}},   {14, {{Bucks, 60}}},
                                         {Pig, {{Bucks, LeastInPig}}}};

// Owned and GoodsOfOffers have to speak of the same four sids, because ExpectGoodsOfBook compares
// whole maps: a sid that only one side knows would make them differ.
class Purchases : public GameTest {
protected:
    Purchases() { Play("do gifts quiet ; wait 0.1"); }

    /// With what the pig will give beyond its least.
    static Goods Owned() {
        Goods goods{{Townhouse, UnitsManager::GetUnitsCountOnStock(Townhouse)}};
        for (const int sid : {Sand, Food, Bucks}) goods[sid] = StockManager::Data().Count(sid);
        // A pig with 73 bucks counts 13 here already. With 25 in the wallet that makes 38, and
        // breaking the pig leaves 25 + 73 = 98 and an empty pig, which is 38 plus the 60 of
        // GoodsOfOffers.
        goods[Bucks] += std::max(InPig().BucksInPiggyBank() - LeastInPig, 0);
        return goods;
    }
    // Needs an active piggy bank. The reference reaches into its save data, so a test that sets
    // the bucks through it changes the running game.
    static PiggyBankSaveData& InPig() { return OfferManager::PiggyBank().ActivePiggyBank()->SaveData; }
    static const auto& Book() { return SimulatedAppStore::Instance().Book(); }

    /// The city here is out of date from now on.
    void PlayOnAnotherPhone() {
        // The copy is added before the others go, since what AddCopy returns is an argument of the
        // removal. The running game is not told; it has to find out from the server.
        Server().Change([](GameServer& server) {
            const std::string player = AuthentificationManager::ServerId();
            server.Players().RemoveOtherCopies(player, server.Players().AddCopy(player, "another phone"));
        });
    }

    /// What is sold once is for sale again.
    static void ForgetPurchases(OfferState& offer) {
        // The empty list drops the old marks, and EnsureSubOffers is then given the number of
        // items on sale. The count goes back to 0 so that a test can compare it with the purchases
        // made since.
        FromJson(R"({"_isSubOfferSoldOut":[]})", offer.SaveData);
        offer.SaveData.SetCountPurchase(0);
        offer.SaveData.EnsureSubOffers(offer.OriginData.FirstPayment.FirstPaymentItem.size());
    }

    // The snapshot must date from before the first entry of the book, because the goods of the
    // whole book are added to it: two entries of offer 2 add 50 bucks. An entry with an offer id
    // outside GoodsOfOffers makes at() throw.
    void ExpectGoodsOfBook(Goods expected) {
        for (const auto& entry : Book()) {
            EXPECT_TRUE(entry.IsConfirmed);
            for (const auto& [sid, count] : GoodsOfOffers.at(entry.Purchase.Order.OfferId)) expected[sid] += count;
        }
        EXPECT_EQ(Owned(), expected);
        EXPECT_EQ(UserManager::IsPaying(), !Book().empty());
        EXPECT_FALSE(IapManager::IsPurchasing());
    }
};

// The parameter is the id of the offer to buy.
class KilledPurchases : public Purchases, public testing::WithParamInterface<int> {};

// Kills the game ever later in a purchase: at once in the first turn, after one frame in the
// second, and so on until a purchase is confirmed before the kill. Whatever the moment, the next
// start must leave the goods and the book in agreement. The turns share one city and one book, so
// goods lost or doubled in an early turn would also show in the later ones.
TEST_P(KilledPurchases, TheGoodsAreThereOnceOrNothingWasTaken) {
    const int offer = GetParam();
    Goods before = Owned();
    bool hasRunThrough = false;
    for (int frames = 0; !hasRunThrough; ++frames) {
        SCOPED_TRACE(frames);
        // Ends the test when a purchase is still unconfirmed after 59 frames; otherwise the loop
        // would have no end.
        ASSERT_LT(frames, 60);
        // The bucks put into the pig are no purchase, so the snapshot has to grow with them. An
        // empty pig gets 63, of which Owned counts 3, and one that still holds 63 gets 66, which
        // is again 3 more.
        const int owned = Owned()[Bucks];
        InPig().SetBucksInPiggyBank(std::max(InPig().BucksInPiggyBank(), LeastInPig) + 3);
        before[Bucks] += Owned()[Bucks] - owned;
        // Without this an offer bought in an earlier turn could be sold out now, and the turn
        // would test nothing.
        if (OfferState* state = OfferManager::Offers().GetById(offer)) ForgetPurchases(*state);
        App().Frame();

        const std::size_t booked = Book().size();
        Play(fmt::format("do app-store pay ; do buy-offer {}", offer));
        for (int i = 0; i < frames; ++i) App().Frame();
        // Read before the kill, because the restart may confirm the payment as well. The size is
        // compared first, so that back() is not called on an empty book and an entry of an earlier
        // turn does not count.
        hasRunThrough = Book().size() > booked && Book().back().IsConfirmed;
        Kill();
        ASSERT_TRUE(Start());
        // Gives the restarted game time to take up a payment that the kill has cut off, for the
        // check below wants the whole book confirmed.
        Wait(0.2);

        ExpectGoodsOfBook(before);
        // The pig held at least 63 before the purchase, so 0 means that it was broken. That must
        // have happened exactly when this turn has booked it, and not when another offer was
        // bought.
        EXPECT_EQ(InPig().BucksInPiggyBank() == 0, offer == Pig && Book().size() > booked);
        if (const OfferState* state = OfferManager::Offers().GetById(offer)) {
            // ForgetPurchases has set the count to 0 in this turn, so only the entries added since
            // then may be in it.
            EXPECT_EQ(state->SaveData.CountPurchase(), int(Book().size() - booked));
        }
    }
}
// These are the keys of GoodsOfOffers; a new offer needs its goods there first.
INSTANTIATE_TEST_SUITE_P(EachTypeOfOffer, KilledPurchases, testing::Values(10, 11, 12, 2, 13, 14, Pig));

// The parameter is the seed of the dice, which choose the trouble, the offer, the answer of the
// store and the number of frames.
class PurchaseSoak : public Purchases, public testing::WithParamInterface<int> {};

// Lets 25 purchases and their troubles run into each other and compares only at the end, so
// payments may land rounds after they were begun.
TEST_P(PurchaseSoak, TheAppStoresBookAndTheGoodsAgree) {
    constexpr const char* Modes[] = {"pay", "cancel", "fail", "late 2", "late", "twice", "deaf"};
    RandomSource dice{std::uint64_t(GetParam())};
    AllowError("");
    Restart();  // the server knows the city
    const Goods before = Owned();
    for (int round = 0; round < 25; ++round) {
        // Gives 0 to 9: 0 and 1 kill the game, 2 pauses it, 3 brings a new save, 4 a visit, 5
        // another phone and then a kill, 6 a dropped sync. With 7 to 9 the round goes undisturbed.
        const int trouble = dice.Int(0, 10);
        if (trouble == 5) PlayOnAnotherPhone();
        if (trouble == 6) Play("server drop user/sync next");
        // The upper bound of Int has to be excluded: with seven offers the steps are 0 to 6, and a
        // step of 7 would reach end(). The index into Modes relies on the same.
        const int offer = std::next(GoodsOfOffers.begin(), dice.Int(0, int(GoodsOfOffers.size())))->first;
        Play(fmt::format("do app-store {} ; do buy-offer {}", Modes[dice.Int(0, std::size(Modes))], offer));
        // Between 0 and 19 frames pass, so the trouble below hits the purchase at different
        // stages.
        for (int frames = dice.Int(0, 20); frames > 0; --frames) App().Frame();
        if (trouble < 2 || trouble == 5) {
            Kill();
            ASSERT_TRUE(Start());
        }
        if (trouble == 2) Play("wait loaded ; pause 50000");
        if (trouble == 3) Play("wait loaded ; do new-save ; wait 0.5");
        if (trouble == 4) Play("wait loaded ; do visit-mayor ; wait 0.5 ; wait loaded ; wait 2 ; do go-home ; wait 1");
        // The next round may begin only in a loaded city, whatever this one has done to the game.
        Play("wait loaded");
    }
    // The store now pays at once and a long pause follows, so that payments still on their way can
    // land before the comparison.
    Play("wait 1 ; do app-store pay ; pause 90000 ; wait 1");
    // With an empty book the comparison below would hold without proving anything, so at least six
    // purchases must have come through.
    EXPECT_GT(Book().size(), 5u);
    ExpectGoodsOfBook(before);
}
INSTANTIATE_TEST_SUITE_P(Seeds, PurchaseSoak, testing::Values(3, 11));

TEST_F(Purchases, PlayersOfTheProductionServerMeetNoSimulatedShop) {
    EXPECT_TRUE(MonetisationPlatform::AppStore() && MonetisationPlatform::Advertiser());
    // The profile changes while the game runs, so both accessors have to look at it when they are
    // called and not keep an earlier answer. Before the change both must exist, afterwards neither
    // may.
    AppConfigRoot::Get().BuildProfile.RequestUrl = ServerType::Production;
    EXPECT_FALSE(MonetisationPlatform::AppStore() || MonetisationPlatform::Advertiser());
}

// Follows one pack through refused, late and paid purchases. The listeners write their letters
// into heard, so the string shows whose purchase landed, while the wallet shows what was paid: 25,
// then 50, 75 and 100.
TEST_F(Purchases, AButtonHearsOnlyOfItsOwnPurchase) {
    // Declared before the checkout, whose listeners hold a reference to it, and therefore
    // destroyed after it.
    std::string heard;
    Checkout checkout;
    const auto buy = [&](std::string key, char name) {
        return checkout.Buy({.ProductKey = key, .OfferId = 2, .OnLanded = [&heard, name] { heard += name; }});
    };
    AllowError("not selected Price");
    EXPECT_FALSE(buy(IapManager::NoPrice, 'a'));

    // The same pack, whose first payment comes in while the sheet of the second is open. A player who taps again at
    // once has only not understood that they have to wait.
    Play("do app-store late 3665");
    EXPECT_TRUE(buy(SmallPack, 'b'));
    Play("wait 1");
    // The payment of b is still awaited, so the same pack is refused for now. After the long pause
    // it can be bought again, although b has not been paid yet.
    EXPECT_FALSE(buy(SmallPack, 'x'));
    Play("pause 3660 ; wait 1 ; do app-store ask");
    EXPECT_TRUE(buy(SmallPack, 'c'));
    EXPECT_FALSE(buy(SmallPack, 'd'));
    // The waits since b add up to 1 + 3660 + 1 + 4 = 3666, just past the 3665 of its payment; when
    // c was bought they stood at 3662. The goods of b arrive, but c, whose sheet is still open,
    // must not take them for its own.
    Play("wait 4 ; expect-get wallet /5 50");
    EXPECT_EQ(heard, "");
    Play("tap AppStoreSheet/pay ; wait gone PurchaseValidationWindow ; expect-get wallet /5 75");
    EXPECT_EQ(heard, "c");

    AllowError("a listener of a purchase failed");
    Play("do app-store pay");
    // A listener that throws must not cost the player anything: the 25 bucks are still paid, which
    // makes 100, and the store still gets its confirmation.
    checkout.Buy({.ProductKey = SmallPack, .OfferId = 2, .OnPaid = [] { throw std::runtime_error("broken page"); }});
    Play(
        "wait 1 ; wait gone PurchaseValidationWindow ; expect-get wallet /5 100 ; expect-get app-store /unconfirmed 0");
}

TEST_F(Purchases, AnOfferWithoutAStateIsPaidFromItsRow) {
    // A copy of the row of offer 12 under a new id has no state of its own, yet its 60 bucks must
    // be paid: 25 + 60 = 85.
    OffersDataItem& ended = OfferManager::TestDataCollection().emplace_back(*OfferManager::GetOfferDataById(12));
    ended.Id = 500;
    Play(fmt::format("do app-store-report 500 {} ; wait 0.1", SmallPack));
    Play("expect-get wallet /5 85 ; expect-get app-store /unconfirmed 0");
}

/// Designers have removed the offer, or nobody has asked for it in the game.
TEST_F(Purchases, WithoutAnOfferThePlayerGetsTheBanksUsualPack) {
    // Offer 501 has no row, and 0 stands for a payment without an offer. Each of the two brings
    // the 25 bucks of the small pack: 25 + 25 + 25 = 75.
    Play(fmt::format("do app-store-report 501 {0} ; do app-store-report 0 {0} ; wait 0.1", SmallPack));
    Play("expect-get wallet /5 75 ; expect-get app-store /unconfirmed 0");
}

/// Designers have removed the offer meanwhile, or changed it.
TEST_F(Purchases, ALatePaymentGivesWhatWasPromised) {
    Goods expected = Owned();
    for (const int offer : {501, 13}) {
        const std::string product =
            offer == 13 ? OfferGoods::ProductsOf(*OfferManager::GetOfferDataById(13))[0] : SmallPack;
        SimulatedAppStore::Instance().ReportPayment(
            {product, offer, offer, SaveSystem::CurrentWorld(), {{Bucks, 33}, {Townhouse, 1, 2}}});
        Play("wait 0.2 ; expect-get app-store /unconfirmed 0");
        // 33 is neither the 230 of the row of offer 13 nor the 25 of the small pack, so only the
        // promise can explain the sum.
        expected[Bucks] += 33;
        ++expected[Townhouse];
        EXPECT_EQ(Owned(), expected);
    }
    // The late payment must also be counted in the state of its offer, not only in the wallet.
    EXPECT_EQ(OfferManager::Offers().GetById(13)->SaveData.CountPurchase(), 1);
}

TEST_F(Purchases, NothingIsPaidIntoACityThatTheMainTutorialBeginsAnew) {
    // The payment has to stay unconfirmed while the tutorial is incomplete, since the store then
    // keeps it: the wallet remains at 25 and gets its 25 more only after the tutorial.
    Play("do main-tutorial incomplete ; do app-store pay ; do buy-offer 2 ; wait 0.1");
    Play("wait gone PurchaseValidationWindow ; wait loaded");
    Play("expect-get wallet /5 25 ; expect-get app-store /unconfirmed 1");
    Play("do main-tutorial complete ; wait 0.1 ; expect-get wallet /5 50 ; expect-get app-store /unconfirmed 0");
}

TEST_F(Purchases, WhatAPhoneWithAnOldCityIsPaidComesIntoTheNewerOne) {
    // The server has to know the city before it can make a copy for another phone.
    Restart();
    PlayOnAnotherPhone();
    AllowError("");
    // Bought in the outdated city. The copy was made before the purchase, so 50 bucks after the
    // restart show that the goods went into the newer city, and once only.
    Play("do app-store pay ; do buy-offer 2 ; wait 2");
    Restart();
    Play("wait 1 ; expect-get wallet /5 50 ; expect-get app-store /unconfirmed 0");
}

TEST_F(Purchases, TheSaveThatReplacesAPaidOneGetsTheGoodsToo) {
    // Read before the purchase, so this save holds 25 bucks, and its list of transactions is
    // empty. Once it replaces the paid one, nothing in the city tells of the payment.
    const SaveTexts older{{"StockManager_User", {SaveSystem::ReadText("StockManager_User")}},
                          {"IapManager_User", {R"({"LastOfferId":0,"TransactionIds":[]})"}}};
    AllowError("HTTP error 500");
    // While the sync fails the goods are in the wallet, but the payment stays unconfirmed. That
    // lets the store bring it again after the replacement: 25 + 25 = 50, not 75.
    Play("server status 500 user/sync ; do app-store pay ; do buy-offer 2 ; wait 1");
    Play("expect-get wallet /5 50 ; expect-get app-store /unconfirmed 1 ; server online");
    SaveSystem::Overwrite(older);
    Play(
        "do new-save ; wait 0.5 ; wait loaded ; wait 1 ; expect-get wallet /5 50 ; expect-get app-store /unconfirmed "
        "0");
}

/// Nobody knows then which city wins.
TEST_F(Purchases, NothingIsConfirmedAfterAStartThatTheServerHasNotHeardOf) {
    AllowError("");
    Play("server status 500 user/sync ; do app-store pay ; do buy-offer 2 ; wait 1");
    Kill();
    // Launched without waiting for the city, because the two server calls below have to be cut off
    // while it is still loading.
    Launch();
    Wait([&] { return !Server().Requests().empty(); });
    Play(
        "server offline user/time ; server offline user/state ; wait loaded ; wait 1 ; expect-get app-store "
        "/unconfirmed 1");
    Play("server online ; tap InternetExceptionsHandlerWindow/main ; wait 90");
    Play("expect-get app-store /unconfirmed 0 ; expect-get wallet /5 50");
    // Once the payment is confirmed, the server must hold both the goods and the record of the
    // transaction. Differences in other parts of the save are let through.
    for (const std::string& difference : DifferencesFromServer())
        EXPECT_FALSE(difference.starts_with("IapManager") || difference.starts_with("StockManager")) << difference;
}

TEST_F(Purchases, NothingIsPaidIntoASaveThatIsBeingReplaced) {
    // From here until the new save has been loaded a replacement is under way. Goods paid now
    // would be lost with the old city, so the payment has to wait unconfirmed.
    SaveSystem::Overwrite({});
    Play(fmt::format("do app-store-report 2 {} ; wait 0.1 ; expect-get app-store /unconfirmed 1", SmallPack));
    Play("do new-save ; wait 0.5 ; wait loaded ; wait 0.1 ; expect-get app-store /unconfirmed 0");
    // The restart shows that the goods were saved and not only held in memory.
    Kill();
    ASSERT_TRUE(Start());
    Play("wait 0.1 ; expect-get wallet /5 50");
}

TEST_F(Purchases, ABuildingComesAtItsLastLevel) {
    Play("do app-store pay ; do buy-offer 11 ; wait 1");
    const int last = PointerHelper::LoadModel<ShopUnitDataModel>()->GetItem(Townhouse)->LevelCount;
    // If there were only one level, a building at its first level would pass too.
    ASSERT_GT(last, 1);
    std::vector<int> levels;
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (unit->SId() == Townhouse) levels.push_back(unit->Level());
    // The braces make a vector with the single element last, so exactly one such building may be
    // in stock.
    EXPECT_EQ(levels, std::vector{last});
}

TEST_F(Purchases, EveryOfferNamesProductsOfTheCatalogue) {
    for (const OffersDataItem& offer : PointerHelper::LoadModel<OffersDataModel>()->OffersDataCollection()) {
        // ItemOf has to undo ProductsOf, for a payment names only its product: if two items shared
        // one, the second could not be told from the first.
        std::vector<std::string> products = OfferGoods::ProductsOf(offer);
        for (std::size_t i = 0; i < products.size(); ++i)
            EXPECT_EQ(OfferGoods::ItemOf(offer, products[i]), i) << "two items of " << offer.Id << " share a product";
        // Old prices join after that check, because they belong to no item of their own. They too
        // must be in the catalogue, or a page would have no price to strike out.
        if (offer.PopUpOfferData.IsNeedOldPrice()) products.push_back(offer.PopUpOfferData.OldPlatformPriceKey);
        for (const auto& item : offer.OfferThemedMaterialData.Items) products.push_back(item.OldPlatformPriceKey);
        // A count of 0 means a product the store does not know, and 2 one whose price is
        // ambiguous.
        for (const std::string& product : products)
            EXPECT_EQ(std::ranges::count(IapManager::ProductsList(), product, &IapProduct::Id), 1)
                << product << " of offer " << offer.Id;
    }
}

/// A page has room for certain goods only, and keeps silent about the rest of its row.
TEST_F(Purchases, EveryPageShowsAllThatItsOfferPays) {
    constexpr int Coins = 3;
    const std::map<int, std::set<int>> currenciesOfPages{
        {1, {Coins, Food, Bucks}}, {2, {Coins, Bucks}}, {3, {Bucks}}, {4, {Bucks}}};
    for (const OffersDataItem& offer : PointerHelper::LoadModel<OffersDataModel>()->OffersDataCollection()) {
        SCOPED_TRACE(offer.Id);
        const bool showsHeaps = offer.FirstPayment.ViewType == FirstPayment::FirstPaymentViewType::FoodCoinBucksOffer;
        for (const FirstPaymentItemData& item : offer.FirstPayment.FirstPaymentItem) {
            // Pages with heaps and those with a building have room for one good, the others for
            // two. Heaps also leave no place for extra bucks, so BucksCount must be 0 there and
            // must not be 0 elsewhere.
            const bool showsOne = showsHeaps || AdminDataHelper::IsUnit(item.MSid.at(0).Key);
            EXPECT_LE(item.MSid.size(), showsOne ? 1u : 2u);
            EXPECT_EQ(item.BucksCount == 0, showsHeaps);
        }
        if (offer.OfferType != OffersDataItem::Type::PopUp) continue;
        const int page = int(offer.PopUpOfferData.PrefabType);
        std::set<int> paid;
        for (const ScriptableIntInt& reward : offer.PopUpOfferData.Rewards) paid.insert(reward.Key);
        // The sets must be equal, so a missing currency fails as well as one too many. Any page
        // outside the map has to sell a single building.
        if (currenciesOfPages.contains(page)) {
            EXPECT_EQ(paid, currenciesOfPages.at(page));
        } else {
            EXPECT_TRUE(paid.size() == 1 && AdminDataHelper::IsUnit(*paid.begin()));
        }
        EXPECT_FALSE(page == 1 && offer.IsDonaterValid(true)) << "that page speaks of a first purchase";
    }
}

/// The bank's usual prices are what an offer says it saves.
class HonestOffers : public Purchases {
protected:
    static constexpr double BucksForFood = 90.0 / 1500;  // the shop's largest pack

    // Throws for an unknown product instead of returning 0, because the callers divide by the
    // price or compare it.
    static double PriceOf(const std::string& product) {
        const auto found = std::ranges::find(IapManager::ProductsList(), product, &IapProduct::Id);
        if (found == IapManager::ProductsList().end()) throw std::out_of_range("the store has no " + product);
        return ParseNumber(found->Price).value();
    }
    /// The price in bucks for a player who has none of the cost, and skips every wait.
    static int InBucks(const std::vector<ScriptableIntInt>& cost, int seconds = 0) {
        // Bucks within the cost count as they are; other materials are converted one by one at the
        // rate the game asks of a player who lacks them.
        int bucks = FormulaKeeper::GetPriceForSpeedUp(seconds);
        for (const auto& [sid, amount] : cost)
            bucks += sid == Bucks ? amount : PurchasingService::CalculatePriceInDollarsSingle(sid, amount);
        return bucks;
    }
    /// The price in bucks of one more building from the shop, which asks most for the last of a kind, and of its
    /// levels.
    static int InBucks(int sid, bool isMaxLevel) {
        const UnitInstance& one = PointerHelper::LoadData<ShopUnitDataModel>(sid)->UnitInstance.back();
        int bucks = InBucks(one.Cost) + InBucks(one.LevelCost);
        const UnitAdminItem& kind = *UnitKind::OfSid(sid)->AdminData(sid);
        // With five levels and isMaxLevel the loop pays for levels 0 to 4, otherwise for level 0
        // alone. The 99 only has to exceed any number of levels.
        for (int level = 0; level < std::min(kind.LevelsCount(), isMaxLevel ? 99 : 1); ++level)
            bucks += InBucks(kind.Level(level).Cost, kind.Level(level).UpgradeTime);
        return bucks;
    }
    /// How often the bank would have to sell its packs of that price for the same goods.
    static double InPacksFor(double price, const std::vector<ScriptableIntInt>& goods) {
        const ActiveBankOffer& usual = OfferManager::Bank().PermanentBankOffer();
        double packs = 0;
        for (const auto& [sid, amount] : goods) {
            // 500 food count as 500 * 0.06 = 30 bucks. Coins are measured by the coin packs below,
            // everything else by the packs of bucks, so buildings must be turned into bucks before
            // the call.
            const double worth = AdminDataHelper::IsFood(sid) ? amount * BucksForFood : amount;
            const auto& bank = (AdminDataHelper::IsCoin(sid) ? usual.Coins : usual.Bucks)->OriginData.BankOfferData;
            for (const BankOfferItemData& pack : bank.Items)
                if (PriceOf(pack.PlatformPriceKey) == price) packs += worth / pack.Amount;
        }
        return packs;
    }
};

TEST_F(HonestOffers, NobodyPaysMoreThanInTheBankAndTheShop) {
    // A saving is 1 - 1 / packs: goods worth two packs save half, so a page may claim 50 percent
    // or a rounded 51, but not 52.
    constexpr double Rounding = 0.011;
    for (const OffersDataItem& offer : PointerHelper::LoadModel<OffersDataModel>()->OffersDataCollection()) {
        SCOPED_TRACE(offer.Id);
        const bool isMaxLevel = offer.PopUpOfferData.IsMaxLevel || offer.OfferUnitData.IsMaxLevel;
        // Takes the goods by value, since buildings are replaced in them by their price in bucks.
        // One building that the shop does not show ends the check for the whole bundle.
        const auto expectSaving = [&](double price, std::vector<ScriptableIntInt> goods, double percent) {
            for (ScriptableIntInt& one : goods) {
                if (!AdminDataHelper::IsUnit(one.Key)) continue;
                if (!PointerHelper::LoadData<ShopUnitDataModel>(one.Key)->IsVisible) return;  // nobody else sells it
                one = {Bucks, InBucks(one.Key, isMaxLevel)};
            }
            // A price that the bank does not know gives 0 packs, and the division then makes the
            // left side minus infinity, so the check fails instead of passing unseen.
            EXPECT_GE(1 - 1 / InPacksFor(price, goods), percent / 100 - Rounding);
        };
        for (const BankOfferItemData& pack : offer.BankOfferData.Items)
            expectSaving(PriceOf(pack.PlatformPriceKey), {{offer.BankOfferData.MaterialSid, pack.Amount}},
                         pack.Discount);
        // Copied, because the extra bucks join the goods here. Pages with heaps do not tell the
        // discount, so their goods only have to be worth what the bank gives.
        for (FirstPaymentItemData item : offer.FirstPayment.FirstPaymentItem) {
            item.MSid.push_back({Bucks, item.BucksCount});
            const bool isTold = offer.FirstPayment.ViewType != FirstPayment::FirstPaymentViewType::FoodCoinBucksOffer;
            expectSaving(PriceOf(item.PlatformPriceKey), item.MSid, isTold ? item.Discount : 0);
        }
        // Judged at the old price with no saving claimed: the price that is struck out must itself
        // be a fair one.
        for (const ThemedMaterialItemData& item : offer.OfferThemedMaterialData.Items)
            expectSaving(PriceOf(item.OldPlatformPriceKey), {{offer.OfferThemedMaterialData.MaterialSid, item.Amount}},
                         0);

        if (const OfferUnitData& building = offer.OfferUnitData; building.UnitSid)
            expectSaving(PriceOf(building.PlatformPriceKey), {{building.UnitSid, 1}}, 0);

        const PopUpOfferData& popUp = offer.PopUpOfferData;
        if (popUp.Rewards.empty()) continue;
        const double price = PriceOf(popUp.PlatformPriceKey), oldPrice = PriceOf(popUp.OldPlatformPriceKey);
        const bool isSale = popUp.UnitSaleDescription == PopUpOfferData::PopUpUnitSaleDescription::Sale;
        const double discount = isSale ? ParseNumber(popUp.Discount).value() : 0;  // others boast of what one gets
        // A building is held to its discount at the new price. Currencies must be worth the old
        // price, and their discount is checked below from the two prices: 4.99 instead of 9.99
        // gives 50.05, which may be called 50.
        if (AdminDataHelper::IsUnit(popUp.Rewards.front().Key))
            expectSaving(price, popUp.Rewards, discount);
        else
            expectSaving(oldPrice, popUp.Rewards, 0);
        if (!isSale) continue;
        EXPECT_NEAR(100 - 100 * price / oldPrice, discount, 1);
    }
}

/// A player who lacks coins buys them with the smallest pack of bucks as well as from the bank.
TEST_F(HonestOffers, MissingCoinsCostWhatTheBankAsksForThem) {
    const ActiveBankOffer& usual = OfferManager::Bank().PermanentBankOffer();
    const int coins = usual.Coins->OriginData.BankOfferData.Items.front().Amount;
    const int bucks = usual.Bucks->OriginData.BankOfferData.Items.front().Amount;
    // The first coin pack, converted into bucks, must match the first pack of bucks; one buck
    // either way is left for rounding.
    EXPECT_NEAR(PurchasingService::CalculatePriceInDollarsSingle(Coins, coins), bucks, 1);
}

/// The larger pack is never the worse one, and the piggy bank is broken only when that beats the bank.
TEST_F(HonestOffers, WhoPaysMoreGetsMoreForEachDollar) {
    for (const OffersDataItem& offer : PointerHelper::LoadModel<OffersDataModel>()->OffersDataCollection()) {
        // The inner map sorts by price, so the walk below goes from the cheapest pack to the
        // dearest.
        std::map<int, std::map<double, double>> rates;  // by material and price
        const auto add = [&](int sid, const std::string& product, int amount) {
            // Leaves out items without bucks, whose rate of 0 would look like a worse pack.
            if (amount > 0) rates[sid][PriceOf(product)] = amount / PriceOf(product);
        };
        for (const BankOfferItemData& pack : offer.BankOfferData.Items)
            add(offer.BankOfferData.MaterialSid, pack.PlatformPriceKey, pack.Amount);
        for (const ThemedMaterialItemData& item : offer.OfferThemedMaterialData.Items)
            add(offer.OfferThemedMaterialData.MaterialSid, item.NewPlatformPriceKey, item.Amount);
        for (const FirstPaymentItemData& item : offer.FirstPayment.FirstPaymentItem) {
            for (const auto& [sid, amount] : item.MSid) add(sid, item.PlatformPriceKey, amount);
            add(Bucks, item.PlatformPriceKey, item.BucksCount);
        }
        if (offer.FirstPayment.FirstPaymentItem.size() > 1) {
            EXPECT_TRUE(offer.IsDonaterValid(true)) << "the first purchase ends offer " << offer.Id;
        }
        for (const auto& [sid, byPrice] : rates) {
            double last = 0;
            // exchange returns the rate of the cheaper pack and keeps this one for the next turn.
            // 100 for 1.99 and 280 for 4.99 give about 50 and 56 for each dollar, which is in
            // order.
            for (const auto& [price, rate] : byPrice)
                EXPECT_GE(rate, std::exchange(last, rate)) << "offer " << offer.Id << ", " << sid << " for " << price;
        }
        if (offer.OfferType == OffersDataItem::Type::PiggyBank) {
            const double price = PriceOf(offer.PiggyBankOfferData.PlatformPriceKey);
            // A price that the bank does not have gives 0 packs and fails here.
            EXPECT_GE(InPacksFor(price, {{Bucks, offer.PiggyBankOfferData.Bucks.Reward.First}}), 1);
        }
    }
}

/// Holds however fast the player grows. An offer that finds no room waits, and comes when another one has ended.
TEST_F(HonestOffers, ThreeStandAtOnceAndSellDifferentThings) {
    // Counts the places taken and checks on the way that no good is sold twice, in offers and bank
    // together.
    const auto countRunning = [] {
        std::set<int> goods, banners;
        std::size_t count = 0;
        const auto look = [&](const OfferStateBase& offer) {
            if (!offer.IsRunning()) return;
            const int banner = std::max(offer.OriginData.OfferUnitData.BigBannerId,
                                        offer.OriginData.OfferThemedMaterialData.BigBannerId);
            // Offers that share a banner take one place between them, and one without a banner
            // takes its own.
            count += banner == 0 || banners.insert(banner).second;
            EXPECT_TRUE(!banner || OfferManager::Banners().GetById(banner)->State() == IntervalState::Current);
            for (const int sid : OfferGoods::SidsOf(offer.OriginData))
                EXPECT_TRUE(goods.insert(sid).second) << sid << " is sold twice";
        };
        std::ranges::for_each(OfferManager::Offers().States(), look);
        std::ranges::for_each(OfferManager::Bank().States(), look);
        return count + (OfferManager::PiggyBank().CurrentPiggyBank() != nullptr);
    };
    const auto expectHasCome = [](const OfferStateBase& offer) {
        // Only offers that a level brings are asked for; a start time of 0 means that the offer
        // has never begun.
        const bool comesWithLevel = offer.OriginData.StartParams.EventParams.EventType == EventType::LevelUp;
        EXPECT_TRUE(!comesWithLevel || offer.StartTime() != 0) << "offer " << offer.OriginData.Id << " never came";
    };
    constexpr int FirstLevelWithOffers = 5;
    for (int level = 2; level <= 12; ++level) {
        SCOPED_TRACE(level);
        while (UserManager::UserLevel() < level) Play("do give 2 40 ; do recalculate-levels");
        const std::size_t count = countRunning();
        EXPECT_TRUE(level < FirstLevelWithOffers ? count == 0 : count >= 1 && count <= 3) << count;
    }
    // Twenty visits four days apart let running offers end, so that those waiting for room can
    // follow before the last check.
    for (int visit = 0; visit < 20; ++visit) {
        Restart(4 * 86400);
        EXPECT_LE(countRunning(), 3u);
    }
    std::ranges::for_each(OfferManager::Offers().States(), expectHasCome);
    std::ranges::for_each(OfferManager::Bank().States(), expectHasCome);
}

/// Nobody waits for days for an offer that their level or quest has brought.
TEST_F(HonestOffers, WhatBeginsTogetherHasRoomTogether) {
    std::map<std::string, std::set<int>> begun, goods;  // by event
    for (const OffersDataItem& offer : PointerHelper::LoadModel<OffersDataModel>()->OffersDataCollection()) {
        const EventParams& event = offer.StartParams.EventParams;
        // The pig has a place of its own among the three, which leaves the two allowed at the end.
        if (!event.IsAvailableEvents() || offer.Id == Pig) continue;
        const int banner = std::max(offer.OfferUnitData.BigBannerId, offer.OfferThemedMaterialData.BigBannerId);
        // Banners are entered as negative numbers so that they cannot be mistaken for offer ids.
        // Three offers with banner 7 enter -7 three times and take one place.
        begun[ToJson(event)].insert(banner ? -banner : offer.Id);
        for (const int sid : OfferGoods::SidsOf(offer))
            EXPECT_TRUE(goods[ToJson(event)].insert(sid).second) << "offer " << offer.Id << " sells " << sid << " too";
    }
    for (const auto& [event, offers] : begun) EXPECT_LE(offers.size(), 2u) << event;
}

TEST_F(HonestOffers, NoneOpensByItselfTwice) {
    const auto isOpen = [] { return WindowManager::IsWindowOpen<PopUpOfferWindow>(); };
    Play("do offers shown ; do have 2 415 ; do recalculate-levels");
    // Shows that the offer does open by itself; without this the two checks below would prove
    // nothing.
    EXPECT_TRUE(Wait(isOpen, 10));
    Play("wait 3 ; tap MainDashboard/cross ; wait gone PopUpOfferWindow");
    Restart(60);
    EXPECT_FALSE(Wait(isOpen, 10)) << "after a restart";
    Play("do visit-mayor ; wait 1 ; wait loaded ; do go-home ; wait 1 ; wait loaded");
    EXPECT_FALSE(Wait(isOpen, 10)) << "at home again";
}

TEST(OfferRecord, MarksGrowWithTheOffer) {
    OfferSaveData record;
    FromJson(R"({"Id":7,"CountPurchase":1,"_isSubOfferSoldOut":[true,false]})", record);
    EXPECT_FALSE(record.IsSoldOut(1));
    // The record has only two marks, and the third reads as sold out here. It stays so when the
    // mark at index 3 makes the list four long.
    EXPECT_TRUE(record.IsSoldOut(2));
    record.SetSoldOut(3);
    EXPECT_EQ(ToJson(record),
              R"({"Id":7,"CrAm":0,"StT":0,"Rw":false,"CountPurchase":1,"_isSubOfferSoldOut":[true,false,true,true]})");
}

}  // namespace
