#include <algorithm>
#include <map>

#include "engine/core/text/pattern.h"
#include "engine/ui/label.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"

// What is open stays true: each window is opened, something happens, and then it must say what it says when it is
// closed and opened again.

namespace {

/// A window as a player opens it in a grown city, by steps of a drive.
struct OpenedWindow {
    const char *name, *open;
    const char* unlike = "";  // the happening after which the same steps open something else
    const char* before = "";  // what it takes besides
};
constexpr const char* withValleysPort =
    "do buy-world 2 ; do travel ReraDed ; wait 1 ; wait loaded ; do have 3 9000 9 99 101 99 26 99\n"
    "do build 2313 ; do upgrade 440 ; do finish 440 ; do click 440 ; do travel Brannock ; wait 1 ; wait loaded ; wait "
    "1";
/// Rewards for a level or a quest are missing: each comes only once, and so cannot be opened anew.
const OpenedWindow openedWindows[] = {
    {"Shop", "do shop Living"},
    {"Workshops", "do shop Production"},
    {"Stock", "do open StockV3Window"},
    {"StoredBuildings", "do open StockV3Window ; wait 1 ; tap StockV3Window/buildingsTab"},
    {"Sale", "do open StockV3Window ; wait 1 ; tap StockV3Window/materials/icon"},
    {"Building", "do click 79"},
    {"Purchase", "do offer-missing 9 9000 101 9000"},
    {"Scouts", "do click 431"},
    {"Orders", "do click 433"},
    {"OrderPresents", "do click 433 ; wait 1 ; tap presentsTab"},
    {"Barter", "do click 432"},
    {"Bookshop", "do click 434", "a day"},  // then the tap collects the day's payment
    {"Bank", "do bank 3"},
    {"Offers", "do hub BannerPanel"},
    {"Packs", "do hub BannerPanel 39"},
    {"Calendar", "do hub Calendar"},
    {"Cinema", "do hub WatchAds"},
    {"DailyGift", "do hub DailyReward"},
    {"OfferPage", "do offer-page 15"},
    {"Quests", "do open QuestViewerBetterWindow"},
    {"RoadMap", "do open RoadMapWindow"},
    {"World", "do open-map ; wait 1 ; tap tileReraDed"},
    {"Friends", "do open-friends 1"},
    {"FriendRequests", "do open-friends 3"},
    {"Settings", "do open SettingsWindow"},
    {"FirstWeeks", "do open StartBonusPopupWindow"},
    {"TimedGift", "do open TimeBonusWindow"},
    {"FoodVideo", "do food-video 60 ; do open FoodAdsVideoWindow"},
    {"CollectAll", "do open CollectAllWindow"},
    {"News", "do open QuestUpdateWindow"},
    {"PiggyBank", "do hub PiggyBank"},
    {"Field", "do click 81"},
    {"TownHall", "do click 80", "the town hall grows"},
    {"Land", "do click 425"},
    {"PortMap", "do click 435"},
    {"Vehicles", "do click 435 ; wait 1 ; tap tileReraDed", "", withValleysPort},
    {"Boxes", "do click 435 ; wait 1 ; tap tileReraDed ; wait 1 ; tap TrainBlue", "", withValleysPort},
    {"Cargo", "do click 435 ; wait 1 ; tap tileReraDed ; wait 1 ; tap TrainBlue ; wait 1 ; tap box[0]", "",
     withValleysPort},
    {"Reward", "do reward-window flash:1562245071 none 3 100 9 5"},
    {"Thanks", "do thanks 3 100 9 5"},
    {"RewardBox", "do reward-box none"},
};

/// No other language: it is chosen in the settings, which open over none of these, and another player's closes them.
constexpr std::pair<const char*, const char*> happenings[] = {
    {"goods come and go", "do have 3 4321 5 432 9 17 101 23 26 2 104 9"},
    {"work ends", "do craft 78 1 ; wait 0.2 ; do finish 78 ; do publish DeliverOrder 0 9"},
    {"buildings come and grow", "do build 57 ; do set-level 78 3"},
    {"the town hall grows", "do set-level 80 3"},
    {"a level", "do give 2 6000 ; do recalculate-levels"},
    {"friends write", "do friend-push invite 2000000 ; do friend-push accept 2000001 ; wait 1"},
    {"portraits, a film and a late payment come",
     "do give 3641 1 5413 1 ; do video watched 5 ; do app-store late 2 ; do buy-offer 39 ; wait 4"},
    {"an hour", "pause 3600"},
    {"a day", "pause 86400"},
};

class WindowsTest : public GameTest {
protected:
    static IWindow* Topmost() {
        const auto& open = WindowManager::OpenedWindows();
        IWindow* window = open.empty() ? nullptr : open.back()->Window.Get();
        return window && window->State() != InterfaceState::Default ? window : nullptr;
    }

    /// All texts of the topmost window with what they stand in. What counts down has moved on, and what was new has
    /// been looked at.
    static std::map<std::string, int> Texts() {
        static const Pattern time(R"(\d+:\d\d|\d+ ?(d|h|min|days?|hours?)\b)");
        std::map<std::string, int> texts;
        if (const IWindow* window = Topmost())
            for (const Label* label : window->GetObject().AllBelow<Label>()) {
                const Object& object = label->GetObject();
                if (label->Text().empty() || label->Text() == "New" || time.Search(label->Text())) continue;
                ++texts[object.Parent()->Name + "/" + object.Name + ": " + label->Text()];
            }
        return texts;
    }
    void Open(const OpenedWindow& window) {
        Play(window.open);
        Wait(2);
    }
    void CloseAll() {
        for (int i = 0; i < 9 && Topmost(); ++i) {
            Topmost()->CleanUp();
            Wait(1);
        }
    }

    /// Once they say so for a moment: numbers roll, and what is sold flies away.
    std::map<std::string, int> SettledTexts() {
        constexpr int Patience = 20;
        std::map<std::string, int> texts, before;
        for (int i = 0; i < Patience && (texts.empty() || texts != before); ++i) {
            before = std::exchange(texts, Texts());
            Wait(0.5);
        }
        return texts;
    }
    void GrowCity() {
        frameSeconds = 0.1;
        Play(
            "do gifts quiet ; do offers quiet ; do quests quiet ; do give 2 2000 ; do recalculate-levels\n"
            "do have 3 5000 5 200 9 50 101 50 26 20 708 300 102 20 104 5\n"
            "do build 305 ; do build 310 ; do build 311 ; do build 312 ; do upgrade 432 ; do finish 432 ; do click "
            "432\n"
            "do build 313 ; do upgrade 435 ; do finish 435 ; do click 435\n"
            "do set-level 433 1 ; do order 9 5 ; do order 101 10 104 5 ; do order-steps 5\n"
            "do offer 39 ; do offer 10 ; do offer 15 ; do banner 2 ; do calendar 5 ; wait 1");
    }
    static std::string Difference(const std::map<std::string, int>& before, std::map<std::string, int> after) {
        std::string difference;
        for (const auto& [text, count] : before)
            if (const int now = std::exchange(after[text], 0); now != count)
                difference += fmt::format("\n  {} x{}, and opened anew x{}", text, count, now);
        for (const auto& [text, count] : after)
            if (count) difference += fmt::format("\n  {} only when opened anew", text);
        return difference;
    }
};

class OpenWindowsTest : public WindowsTest, public testing::WithParamInterface<OpenedWindow> {};

TEST_P(OpenWindowsTest, SayWhatTheyWouldSayIfTheyOpenedNow) {
    GrowCity();
    Play(GetParam().before);
    Open(GetParam());
    for (const auto& [happening, steps] : happenings) {
        Play(steps);
        Wait(2);
        const auto before = SettledTexts();
        ASSERT_FALSE(before.empty()) << "nothing is open after " << happening;
        CloseAll();
        Open(GetParam());
        const std::string difference = Difference(before, SettledTexts());
        if (!difference.empty() && std::string_view(GetParam().unlike) != happening)
            ADD_FAILURE() << "after " << happening << ":" << difference;
    }
}

/// Their objects stay for the next opening, which may be in another town, save or language.
TEST_F(WindowsTest, RememberNothingOfWhereTheyWereOpenBefore) {
    GrowCity();
    Play(withValleysPort);
    using Texts = std::map<std::string, std::map<std::string, int>>;
    const auto readAll = [this](bool isInTheirTown = true) {
        Texts texts;
        for (const OpenedWindow& window : openedWindows) {
            if (!isInTheirTown && std::string_view(window.open).starts_with("do click")) continue;
            Play("do have 3 5000 4 500 5 200 9 50");  // rewards come in each time
            Open(window);
            texts[window.name] = SettledTexts();
            std::erase_if(texts[window.name], [](const auto& text) {  // the price of a wait has fallen
                return text.first.find("<sprite=bucks>") != std::string::npos;
            });
            CloseAll();
        }
        return texts;
    };
    const auto expectSame = [](const Texts& before, const Texts& after, const char* when) {
        for (const auto& [window, texts] : before)
            if (const std::string difference = Difference(texts, after.at(window)); !difference.empty())
                ADD_FAILURE() << window << " " << when << ":" << difference;
    };
    readAll();  // what is new counts only once
    const Texts atFirst = readAll();
    Play("do travel ReraDed ; wait 1 ; wait loaded");
    readAll(false);
    Play("do travel Brannock ; wait 1 ; wait loaded");
    expectSame(atFirst, readAll(), "after a journey");
    Play("do new-save ; wait 1 ; wait loaded ; do language German ; wait 1");
    const Texts afterEnglish = readAll();
    Restart();
    expectSame(readAll(), afterEnglish, "after another language");
}

INSTANTIATE_TEST_SUITE_P(All, OpenWindowsTest, testing::ValuesIn(openedWindows),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
