/*
 * Builds offers, bank sales and banners from the settings chosen in the console, and gives them to
 * the managers of `OfferManager`. `AddOfferForTest` takes the start condition from
 * `GetStartParams`, then the content from `GetBankSale` for a bank sale or from `GetTestOffer` for
 * the other types. The data is complete before a manager sees it, so an unsupported type or layout
 * throws without adding anything. The remaining actions work on offers that the managers already
 * have.
 */
#include "tools/debug/test_offers.h"

#include <limits>
#include <stdexcept>

#include "engine/console/console_options.h"
#include "engine/core/random.h"
#include "foundation/debug/debug_options.h"
#include "monetisation/offer_manager.h"
#include "progression/quests/quest_windows.h"
#include "server/time/unix_time.h"
#include "world/world_manager.h"

namespace {

constexpr int TestBannerId = 999999;

std::string Product(const std::string& name) {
    return "com.corvelle.brannockmobile." + name;
}

std::vector<ScriptableIntInt> PopUpReward(PopUpPrefabType layout) {
    // The layout's number selects the reward: 1 to 4 share one of three entries, 5 to 11 share one
    // with a single entry, and 12 has its own. Layout 7, for instance, gives {67, 1}. A new layout
    // needs a range here before it can be tested.
    const int number = int(layout);
    if (number >= 1 && number <= 4) return {{3, 13000}, {5, 500}, {9, 900}};
    if (number >= 5 && number <= 11) return {{67, 1}};
    if (number == 12) return {{321, 1}};
    throw std::out_of_range(fmt::format("the pop-up layout {} has no test reward", number));
}

std::vector<ThemedMaterialItemData> ThemedPacks() {
    using enum ThemedMaterialItemData::BannerPackType;
    return {{100, Small, "Тематическая распродажа 1", Product("bucks2"), Product("bucks1")},
            {200, Medium, "Тематическая распродажа 2", Product("bucks4"), Product("bucks3")},
            {300, Large, "Тематическая распродажа 3", Product("bucks6"), Product("bucks5")}};
}

}  // namespace

// Sets either a start time or an event, and leaves the other at its default. `Worlds` is not
// filled in here; a caller that wants to limit the worlds does so afterwards.
StartParamsData TestOffers::GetStartParams() const {
    constexpr int Material = 10, Times = 3, Soon = 2;
    StartParamsData params;
    if (_offerStartParams == TestOfferStartParams::NowTime) {
        // Slightly ahead of the present: at a time of 1000 the start is 1002.
        params.StartTime = UnixTime::NowTime() + Soon;
    } else {
        params.EventParams.EventType = EventType::RemoveFromStock;
        params.EventParams.Required = Times;
        params.EventParams.Targets = {Material};
    }
    return params;
}

OffersDataItem TestOffers::GetTestOffer(OffersDataItem::Type type, StartParamsData startParams, bool isOneTime) const {
    OffersDataItem offer;
    // Drawn from 99999 upwards, so that offers added one after another are very unlikely to share
    // an id.
    offer.Id = Random::Get().Int(99999, std::numeric_limits<int>::max());
    offer.Duration = OfferManager::TestDuration;
    offer.IsNeedMainUiOfferBubble = true;
    offer.OfferMainUiBubble.Color = OfferMainUiBubble::ColorType::Red;
    offer.OfferMainUiBubble.Text = OfferMainUiBubble::TextType::Timer;
    offer.OfferType = type;
    offer.StartParams = std::move(startParams);
    // Each case fills only the part of the offer that belongs to its type. `isOneTime` matters for
    // `MaterialsPack` and `Unit` alone. `Bank` never gets here from `AddOfferForTest`, which
    // handles it separately; `FirstPayment` and `PiggyBank` end in the exception.
    switch (type) {
        case OffersDataItem::Type::MaterialsPack: {
            OfferMaterialPackData& pack = offer.OfferMaterialPackData;
            pack.Materials = {{26, 25}, {378, 25}, {364, 25}, {9, 25}};
            pack.Discount = pack.IsNeedTimer = true;
            pack.IsOneTime = isOneTime;
            pack.Order = 1;
            pack.MainView = "Sand-+-Lime-+-Coal";
            pack.PlatformPriceKey = Product("bucks2");
            return offer;
        }
        case OffersDataItem::Type::Unit: {
            OfferUnitData& unit = offer.OfferUnitData;
            unit.SignType = OfferUnitData::SignDataType::Discount50;
            unit.IsOneTime = isOneTime;
            unit.Order = 1;
            unit.BigBannerId = TestBannerId;
            unit.UnitSid = 57;
            unit.PlatformPriceKey = Product("bucks1");
            return offer;
        }
        case OffersDataItem::Type::ThemedMaterial:
            offer.OfferThemedMaterialData = {.MaterialSid = 5, .BigBannerId = TestBannerId, .Items = ThemedPacks()};
            return offer;
        case OffersDataItem::Type::PopUp:
            offer.PopUpOfferData.PrefabType = _popUpPrefabType;
            offer.PopUpOfferData.PlatformPriceKey = Product("offer_12");
            // Throws for a layout outside 1 to 12. The offer is still a local value then, so
            // nothing has to be undone.
            offer.PopUpOfferData.Rewards = PopUpReward(_popUpPrefabType);
            offer.PopUpOfferData.BsOffer = "B_SamsFarm";  // some pop-up layouts show this picture
            offer.PopUpOfferData.Discount = "50";
            return offer;
        default:
            throw std::out_of_range("there are no test offers of this type");
    }
}

BankOfferData TestOffers::GetBankSale() const {
    // Everything but `Coins` counts as bucks. That includes the initial value of `_bankSale`, 0,
    // which is neither of the two named values.
    const bool isOfCoins = _bankSale == TestBankSale::Coins;
    struct Pack {
        int amount;
        const char* view;
    };
    static constexpr Pack coins[] = {{3000, "QX_coins_2_0"},  {7500, "Coins_S"},        {20000, "QX_coins_4_0"},
                                     {70000, "QX_coins_5_0"}, {140000, "QX_coins_7_0"}, {360000, "Coins_L"}};
    static constexpr Pack bucks[] = {{25, "QX_money_1_0"},  {65, "QX_money_2_0"},  {140, "QX_money_3_0"},
                                     {300, "QX_money_4_0"}, {900, "QX_money_5_0"}, {1800, "QX_money_6_0"}};
    BankOfferData sale;
    // Written from the decision above and not from `_bankSale`, so the initial 0 becomes 5 and
    // never reaches the sale.
    sale.MaterialSid = int(isOfCoins ? TestBankSale::Coins : TestBankSale::Bucks);
    // Numbers start at 1 because titles and product keys use them, and the tables are read at one
    // less. For coins, number 3 gives 20000, the title "Стопка монет 3" and a key ending in
    // "money3"; for bucks, 140 and "bucks3". The length of `coins` limits both tables, so they
    // must stay equally long.
    for (int number = 1; number <= int(std::size(coins)); ++number) {
        const Pack& pack = (isOfCoins ? coins : bucks)[number - 1];
        BankOfferItemData& item = sale.Items.emplace_back();
        item.Amount = pack.amount;
        item.Title = fmt::format("{} {}", isOfCoins ? "Стопка монет" : "Мешок денег", number);
        item.View = pack.view;
        item.PlatformPriceKey = Product(fmt::format("{}{}", isOfCoins ? "money" : "bucks", number));
    }
    return sale;
}

// ---- the actions

void TestOffers::AddOfferForTest() const {
    // Switched on before the offer is built, so it stays on even if the chosen type or layout then
    // throws.
    DebugOptions::Change().ShowSidsInTitles = true;
    StartParamsData params = GetStartParams();
    // Limits the offer to the world that is open now. `AddBannerForTest` passes its start
    // parameters on without this limit.
    params.Worlds = {WorldManager::CurrentWorldName()};
    const auto type = OffersDataItem::Type(_offerType);
    // A bank sale has its own data type and manager, so it has to branch off before
    // `GetTestOffer`, which would throw for it.
    if (type == OffersDataItem::Type::Bank)
        OfferManager::Bank().AddTestOffer(std::move(params), GetBankSale());
    else
        OfferManager::Offers().AddTestOffer(GetTestOffer(type, std::move(params), _isOneTime));
}

void TestOffers::AddBannerForTest() const {
    DebugOptions::Change().ShowSidsInTitles = true;
    OfferManager::Banners().AddTestBanner(GetStartParams());
}

void TestOffers::IncrementPiggyBank() {
    PiggyBankState* pig = OfferManager::PiggyBank().ActivePiggyBank();
    if (!pig) throw std::runtime_error("there is no piggy bank");
    pig->Feed();
}

void TestOffers::HideVisibleOffers() {
    // A reference to the option itself, so the assignment below changes what the game reads.
    int& hidden = DebugOptions::Change().NumberOfOffersToHide;
    const int count = int(OfferManager::Offers().GetOffersMainUiBubblePanel().size());
    // As long as the panel reports three bubbles, repeated calls give 1, 2, 3 and then 0. If the
    // count has dropped to the hidden number or below, the next call starts again at 0.
    hidden = count > hidden ? hidden + 1 : 0;
    // Has to follow the assignment, so that the refreshed screen sees the new number.
    QuestWindows::RefreshMainScreen();
}

void TestOffers::AddTo(ConsoleOptions& options) {
    options.In("Offer");
    // The choice ends up in `_offerType`, which `AddOfferForTest` casts to `OffersDataItem::Type`.
    // Each name must therefore stand for the number of the type it names.
    options.AddChoice("OfferType", _offerType,
                      {"MaterialsPack", "Unit", "ThemedMaterial", "Bank", "PopUp", "FirstPayment", "PiggyBank"});
    options.Add("OfferStartParams", _offerStartParams);
    options.Add("IsOneTime", _isOneTime);
    options.Add("BankSale", _bankSale);
    options.Add("PopUpPrefabType", _popUpPrefabType);
    options.Add("OfferId", _offerId);
    // Captures nothing and is used for two entries below, which therefore do exactly the same.
    const auto startAll = [] { OfferManager::Offers().ActivateAllOffersByNowTime(); };
    options.AddAction("AddOfferForTest", [this] { AddOfferForTest(); });
    options.AddAction("AddBannerForTest", [this] { AddBannerForTest(); });
    options.AddAction("ActivateAllOffersByNowTime", startAll);
    options.AddAction("SetCurrentStateForOfferAndIfPopUpShow", startAll);
    options.AddAction("SetCurrentStateForOffersByEvent", [] { OfferManager::Offers().ActivateAllOffersByEvents(); });
    options.AddAction("IncrementPiggyBank", IncrementPiggyBank);
    options.AddAction("HideVisibleOffers", HideVisibleOffers);
}
