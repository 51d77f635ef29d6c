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
};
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
};

/// No other language: it is chosen in the settings, which open over none of these, and another player's closes them.
constexpr std::pair<const char*, const char*> happenings[] = {
    {"goods come and go", "do have 3 4321 5 432 9 17 101 23 26 2 104 9"},
    {"work ends", "do craft 78 1 ; wait 0.2 ; do finish 78 ; do publish DeliverOrder 0 9"},
    {"buildings come and grow", "do build 57 ; do set-level 78 3"},
    {"a level", "do give 2 6000 ; do recalculate-levels"},
    {"an hour", "pause 3600"},
    {"a day", "pause 86400"},
};

class OpenWindowsTest : public GameTest, public testing::WithParamInterface<OpenedWindow> {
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
    void Open() {
        Play(GetParam().open);
        Wait(2);
    }
    void CloseAll() {
        for (int i = 0; i < 9 && Topmost(); ++i) {
            Topmost()->CleanUp();
            Wait(1);
        }
    }
};

TEST_P(OpenWindowsTest, SayWhatTheyWouldSayIfTheyOpenedNow) {
    frameSeconds = 0.1;
    Play(
        "do gifts quiet ; do offers quiet ; do quests quiet ; do give 2 2000 ; do recalculate-levels\n"
        "do have 3 5000 5 200 9 50 101 50 26 20 708 300 102 20 104 5\n"
        "do build 305 ; do build 310 ; do build 311 ; do build 312 ; do upgrade 432 ; do finish 432 ; do click 432\n"
        "do set-level 433 1 ; do order 9 5 ; do order 101 10 104 5 ; do order-steps 5\n"
        "do offer 39 ; do offer 10 ; do offer 15 ; do banner 2 ; do calendar 5 ; wait 1");
    Open();
    for (const auto& [happening, steps] : happenings) {
        Play(steps);
        Wait(2);
        auto before = Texts();
        ASSERT_FALSE(before.empty()) << "nothing is open after " << happening;
        CloseAll();
        Open();
        auto after = Texts();
        if (before == after || std::string_view(GetParam().unlike) == happening) continue;
        std::string difference;
        for (const auto& [text, count] : before)
            if (after[text] != count)
                difference += fmt::format("\n  {} x{}, and opened anew x{}", text, count, after[text]);
        for (const auto& [text, count] : after)
            if (!before.contains(text)) difference += fmt::format("\n  {} only when opened anew", text);
        ADD_FAILURE() << "after " << happening << ":" << difference;
    }
}

INSTANTIATE_TEST_SUITE_P(All, OpenWindowsTest, testing::ValuesIn(openedWindows),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
