// Whatever comes between, each town has in the end what is its own. What a player begins is crossed with what can come
// between that and its end: the towns must be as if only the same time had passed. A few dozen crossings are played
// each time. CROSSINGS=all in the environment plays all of them, and CROSSINGS="a journey" those with that one.
#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/text/pattern.h"
#include "engine/core/text/strings.h"
#include "support/environment.h"
#include "support/game_test.h"

namespace fs = std::filesystem;

namespace {

/// Steps of a drive; | is a kill. What would come by itself stays away, unless the player's mood wants it. Units of the
/// bay: 78 the woodcutter, 79 the warehouse, 81 a field, 87 a flower bed, 131 a pine.
struct Beginning {
    const char *Name, *Steps;
    const char* End = "";  // once the time is over
    const char* Mood = "";
};

#define TO_VALLEY "do travel ReraDed ; wait 1 ; wait loaded ; wait 1 ; "
#define TO_BAY "do travel Brannock ; wait 1 ; wait loaded ; wait 1"
#define PROMO_CODE "tap settingsButton ; wait 0.6 ; tap promoCode ; wait 0.6 ; type TIMBER ; enter ; "
#define NO_SETTINGS "tap promo/back ; wait 0.5 ; tap SettingsWindow/close ; wait gone SettingsWindow"

constexpr Beginning Beginnings[] = {
    {"craft", "do craft 78 1", "do click 78"},
    {"upgrade", "do upgrade 79", "do click 79"},
    {"harvest", "do craft 81 30", "do click 81"},
    {"clearing", "do click 131 ; wait 0.5 ; do click 131", "wait 40"},  // its worker walks while one plays
    {"scout",
     "do click 432 ; wait 1 ; tap scouts/scout[0]/picture ; wait 0.6 ; tap scouts/scout[0]/send ; wait 0.1 ; "
     "do close MissionHouseWindow",
     "do click 432 ; wait 1 ; tap scouts/scout[0]/picture ; wait 0.6 ; tap scouts/scout[0]/collect"},
    {"order",
     "do order 101 3 ; do open OrderTableWindow ; wait 1 ; tap orders/order[6] ; wait 0.6 ; "
     "tap OrderTableWindow/deliver ; expect-get orders /steps 1"},
    {"ship",
     "do click 434 ; wait 2 ; tap tileReraDed ; wait 2 ; tap PlaneRed/forSale ; wait 1 ; tap PlaneRed/buy ; wait 0.7 ; "
     "tap PlaneRed/buy ; wait 1 ; tap PlaneRed/load ; wait 1.2 ; tap box[0] ; wait 1 ; tap cargo101 ; tap loadAll ; "
     "tap MainDashboard/cross ; wait 1 ; tap boxView/send ; wait 0.1 ; do close PortMapWindow",
     TO_VALLEY "do click 440 ; wait 2 ; tap tileReraDed ; wait 1 ; tap PlaneRed/collect ; wait 2 ; "
               "do close PortMapWindow ; wait 1 ; " TO_BAY},
    {"barter", "do click 433 ; wait 1 ; tap SwapWindow/swap ; wait 1 ; wait gone PurchasingWindow"},
    {"story", "do publish ReadyUpgrade 302",
     "wait 6 ; do look-at-citizen captain ; wait 0.1 ; tap captain/bubble ; wait shown SmartInvaderWindow ; "
     "wait 0.6 ; tap SmartInvaderWindow/answer2 ; wait 2 ; do close RewardWindow"},
    {"gift",
     "do notifications on ; do push a remotePushData {'reward':[{'Key':3,'Value':50},{'Key':604,'Value':1}]} ; "
     "pause 1 ; wait loaded ; wait 1",
     "wait shown PopupWindow ; wait 1 ; tap PopupWindow/take"},
    {"payment", "do app-store late 7000 ; do buy-offer 1 ; wait 1"},
    {"paid house", "do app-store late 7000 ; do buy-offer 11 ; wait 1"},
    {"piggy bank",
     "do offer 15 ; do publish DeliverOrder 0 40 ; wait 1 ; do app-store late 7000 ; do buy-offer 15 ; wait 1"},
    {"place in the stock",
     "do open StockV3Window ; wait 1 ; tap StockV3Window/buildingsTab ; wait 0.6 ; tap StockV3Window/buy ; wait 0.6 ; "
     "tap StockV3Window/buy ; do close StockV3Window"},
    {"stored bookshop", "do build 312 ; do put-away 436", "do take-out 436"},
    {"help for a friend",
     "do visit 2000002 ; wait 1 ; wait loaded ; wait 1 ; do help-friend 5 ; wait 1 ; do go-home ; wait 1 ; wait "
     "loaded"},
    {"video", "do video watched 3 ; do bank 3 ; wait 1 ; tap BankV2Window/coins/video/take ; wait 4"},
    {"code", "server delay 3 ; " PROMO_CODE "server delay 0 ; " NO_SETTINGS, "| " PROMO_CODE "wait 1 ; " NO_SETTINGS},
    {"quest's reward", "do skip-quest 21", "wait shown QuestRewardWindow ; wait 1 ; tap QuestRewardWindow/collect",
     "do quests shown"},
    {"level's reward", "do give 2 700 ; do recalculate-levels ; wait 1", "do gifts quiet |", "do gifts shown"},
    {"doubled level",
     "do video watched 1 ; do give 2 700 ; do recalculate-levels ; wait 3 ; tap LevelUpWindow/double ; wait 0.2",
     "do gifts quiet |", "do gifts shown"},
    {"building in the hand", "do pick 87 ; do place-at 104 178"},
    {"road half laid",
     "do look-at 11 5 ; do open TransformModeWindow ; wait 1 ; tap roadMode ; wait 0.3 ; do lay-road 559 110 170 uur"},
    {"valley's craft", TO_VALLEY "do craft 36 51 ; " TO_BAY, TO_VALLEY "do click 36 ; wait 1 ; " TO_BAY},
    {"valley's payment", TO_VALLEY "do app-store late 7000 ; do buy-offer 1 ; wait 1 ; " TO_BAY,
     TO_VALLEY "wait 1 ; " TO_BAY},
    {"valley's gift", "do notifications on ; do push a remotePushData {'reward':[{'Key':2601,'Value':1}]}",
     TO_VALLEY "wait shown PopupWindow ; wait 1 ; tap PopupWindow/take ; wait gone PopupWindow ; " TO_BAY},
};

constexpr std::pair<const char*, const char*> Interruptions[] = {
    {"a kill", "|"},
    {"a journey", TO_VALLEY "wait 3 ; " TO_BAY},
    {"a kill in the other town", TO_VALLEY "wait 1 | wait 1 ; " TO_BAY},
    {"a visit", "do visit-mayor ; wait 1 ; wait loaded ; wait 3 ; do go-home ; wait 1 ; wait loaded"},
    {"a minute away", "pause 60 ; wait loaded"},
    {"an hour away", "pause 3600 ; wait loaded"},
    {"a day away", "pause 86400 ; wait loaded"},
    {"an hour in the other town", TO_VALLEY "pause 7200 ; wait loaded ; wait 2 ; " TO_BAY},
    {"edit mode", "do open TransformModeWindow ; wait 1 ; tap TransformModeWindow/close ; wait 1"},
    {"another phone", "wait 90 ; do install-anew |"},
    {"another save", "do new-save ; wait 1 ; wait loaded"},
    {"a bad line", "server status 503 user/sync ; wait 30 ; pause 30 ; wait loaded ; server online"},
};

/// All that is stored of the player and their towns, by key.
using Records = std::map<std::string, std::string>;

/// What tells one way from another and costs nobody anything: when something happened, how long the player has played,
/// and what is on its way to them or to the server. What has ended is stored as such when its town is seen again, and
/// the market draws its offers.
std::string WithoutTimes(const std::string& text) {
    static const Pattern times(R"re("(ct|ut|as|fid|TimeInGame)":\d+,?|\b[12]\d{9}\b)re");
    return times.Replace(text, "").value_or(text);
}
constexpr std::string_view OfTheWay[] = {"UnixTime_User",  "StatisticsUserSave",      "PushNotificationManager",
                                         "SaveMark",       "TransactionVerification", "TransactionManager",
                                         "ContentManager", "DailyRewardManager",      "ReturningPlayerReward",
                                         "AnnexManager",   "UnitsManager_User"};

void PrintTo(const Beginning& beginning, std::ostream* out) {
    *out << beginning.Name;
}

std::string Difference(const Records& seen, const Records& wanted) {
    std::string text;
    const auto add = [&](const char* side, const Records& records, const Records& others) {
        for (const auto& [key, record] : records)
            if (const auto other = others.find(key); other == others.end() || other->second != record)
                text += fmt::format("\n{} {}: {}", side, key, record.substr(0, 500));
    };
    add("wanted", wanted, seen);
    add("seen", seen, wanted);
    return text;
}

/// One test for each beginning, whose undisturbed end is the measure.
class Crossings : public GameTest, public testing::WithParamInterface<Beginning> {
protected:
    Crossings() : GameTest(NotStarted()) {
        AllowError("503");
        Grow();
    }

    /// Level 8, goods in both towns, a scout camp (432), a barter market (433), harbours (434, and 440 in the valley)
    /// and a post office (435).
    void Grow() {
        if (!Start()) throw std::runtime_error("the game did not start");
        Play("do gifts quiet ; do offers quiet ; do quests quiet");
        Play("do have 2 1850 3 9000 101 99 9 99 26 50 4 90 ; do recalculate-levels ; do buy-world 2");
        Play("do start-quest 21 ; do build 392 ; do build 305 ; do build 310 ; do build 313 ; do build 311");
        Play("do set-level 433 1 ; do set-level 434 1 ; do set-level 435 1");
        Play(TO_VALLEY "do have 3 3000 4 50 9 50 101 50 26 50 ; do build 2313 ; do set-level 440 1 ; " TO_BAY);
        Play("do have 3 5000 4 80 9 40 101 40 102 24 5 300 33 5 ; wait 3");
        Quit();
        fs::create_directory(folder / "grown");
        for (const char* part : {"phone", "server"})
            fs::copy(folder / part, folder / "grown" / part, fs::copy_options::recursive);
    }
    void Settle() {
        Play("do gifts quiet ; do offers quiet ; do quests quiet");
        Play(GetParam().Mood);
        Wait(2);
    }
    void Live(std::string_view steps) {
        bool isKilled = false;
        for (const std::string_view part : Split(steps, "|")) {
            if (std::exchange(isKilled, true)) {
                Wait(0.1);
                Kill();
                if (!Start())  // a new phone asks
                    Play("wait 2 ; tap SelectSaveWindow/server/button ; wait 0.5 ; tap SelectSaveWindow/submit/sure");
                ASSERT_TRUE(Wait(IsPlaying));
                Settle();
            }
            Play(std::string(part));
        }
    }
    /// Through a return, which stores everything.
    Records Stored() {
        Play("wait 1 ; pause 1 ; wait loaded ; wait 1");
        const Json stored = Get("records");
        Records records;
        for (const auto& [key, record] : stored.items())
            if (std::ranges::none_of(OfTheWay, [&](std::string_view other) { return key.starts_with(other); }))
                records[key] = WithoutTimes(record.is_string() ? record.get<std::string>() : record.dump());
        return records;
    }
    /// The same 25 hours of the grown player's life, each time.
    Records Cross(std::string_view interruption) {
        constexpr double Life = 90000;
        Quit();
        fs::remove_all(folder / "phone");
        fs::remove_all(folder / "server");
        for (const char* part : {"phone", "server"})
            fs::copy(folder / "grown" / part, folder / part, fs::copy_options::recursive);
        if (!Start()) throw std::runtime_error("the game did not start");
        const double end = Clock::Get().UnixTime() + Life;
        Settle();
        Live(GetParam().Steps);
        Live(interruption);
        Play(fmt::format("pause {:.0f} ; wait loaded ; wait 2", end - Clock::Get().UnixTime()));
        Live(GetParam().End);
        const Records records = Stored();
        Live("|");
        EXPECT_EQ(Difference(Stored(), records), "") << "after another kill";
        return records;
    }
};

TEST_P(Crossings, EachTownHasWhatIsItsOwn) {
    const std::string choice = Environment::Text("CROSSINGS");
    const Records wanted = Cross("");
    const auto place = std::size_t(std::ranges::find(Beginnings, std::string_view(GetParam().Name), &Beginning::Name) -
                                   std::begin(Beginnings));
    for (std::size_t i = 0; i < std::size(Interruptions) && !HasFailure(); ++i) {
        const auto& [name, steps] = Interruptions[i];
        // Two of them, so that all have their turn.
        if (choice.empty() ? i % (std::size(Interruptions) / 2) != place % (std::size(Interruptions) / 2)
                           : choice != "all" && choice != name)
            continue;
        SCOPED_TRACE(name);
        EXPECT_EQ(Difference(Cross(steps), wanted), "");
    }
}

INSTANTIATE_TEST_SUITE_P(EachBeginning, Crossings, testing::ValuesIn(Beginnings), [](const auto& test) {
    std::string name = test.param.Name;
    std::erase_if(name, [](char c) { return !std::isalpha(c); });
    return name;
});

}  // namespace
