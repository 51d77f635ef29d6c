// A monkey has got hold of the phone: it taps whatever can be tapped, drags, pinches, types, leaves, loses the network
// and the battery. The game must bear it, and the city must come through. Now and then the monkey has enough and only
// taps what leads out: then it must find home, for free, whatever it has opened. A failing seed is a bug.
// MONKEY_SEEDS=200 in the environment plays more of them, MONKEY_FIRST chooses the first, MONKEY_STEPS how long each
// lasts, and MONKEY_TOLD=1 tells every step. MONKEY_CITIES=FOLDER gives it the cities that PLAYER_SAVES has kept.
// MONKEY_PICTURES=FOLDER gets what it saw last when a seed has failed.
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <iterator>
#include <map>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>

#include "economy/account/user_manager.h"
#include "engine/app/application.h"
#include "engine/app/sight.h"
#include "engine/console/debug_console.h"
#include "engine/core/clock.h"
#include "engine/core/log_book.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "foundation/lifecycle/same_city.h"
#include "gamedata/texts/language.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "interaction/rearranging.h"
#include "player/hands.h"
#include "player/player.h"
#include "start/entry_point.h"
#include "support/environment.h"
#include "support/game_test.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/main_interface_window.h"
#include "ui/main/saves/select_save_window.h"
#include "ui/visits/guest_friend_window.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

namespace {

class MonkeyTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    MonkeyTest() : GameTest(NotStarted()) {
        owner.Told.Subscribe([this](const std::string& what) { Tell("its owner: " + what); });
    }

    // ---- what a monkey does

    Vec2 Anywhere() {
        const Vec2 screen(Renderer::Get().ScreenSize());
        return {luck.Float(1, screen.x - 1), luck.Float(1, screen.y - 1)};
    }
    void Tell(const std::string& what) {
        told.push_back(what);
        if (tells) std::fprintf(stderr, "%s\n", what.c_str());
    }
    /// Its hand has its own time, and presses, moves and lifts anywhere within a frame.
    Input& Hand() {
        const double now = Clock::Get().RealTime();
        handTime = std::clamp(handTime, now, now + frameSeconds);
        Input::Get().SetTime(handTime);
        return Input::Get();
    }
    void Pass(double seconds) {
        handTime += seconds;
        while (handTime >= Clock::Get().RealTime() + frameSeconds) App().Frame(frameSeconds);
    }
    /// Until the game has seen the press, the way and the end.
    void Rest() {
        for (int frames = 0; frames < 3; ++frames) App().Frame(frameSeconds);
    }
    void Tap(Vec2 at, int times = 1) {
        for (; times > 0; --times) {
            Hand().Press(0, at);
            Pass(luck.Float(0.02f, 0.16f));
            Hand().Release(0, at);
            Pass(luck.Float(0.02f, 0.2f));
        }
        Rest();
    }
    /// What it knows well bores it, or it would spend its life among the bank's buttons.
    template <class T>
    T* Newest(const std::vector<T*>& all, const std::function<std::string(const T&)>& nameOf) {
        T* newest = nullptr;
        for (int looks = all.empty() ? 0 : luck.Int(1, 12); looks > 0; --looks) {
            T* one = all[std::size_t(luck.Int(0, int(all.size())))];
            if (!newest || timesTapped[nameOf(*one)] < timesTapped[nameOf(*newest)]) newest = one;
        }
        if (newest) ++timesTapped[nameOf(*newest)];
        return newest;
    }
    /// None of these costs anything, or begins anything.
    static Object* WayOut() {
        static constexpr const char* ways[] = {"close",   "cross", "cancel",  "hide", "home", "back", "later",     "no",
                                               "outside", "take",  "collect", "next", "ok",   "main", "understood"};
        const std::vector<Object*> all = Sight::Reachable();
        for (const char* way : ways)
            if (const auto found = std::ranges::find(all, way, &Object::Name); found != all.end()) return *found;
        return nullptr;
    }
    /// The better it knows a window, the sooner it wants to leave.
    bool IsBored() {
        const int known = timesSeen[TopWindow()]++;
        return luck.Int(0, known + 50) < known;
    }
    void TapSomething() {
        Object* object = IsBored() ? WayOut() : nullptr;
        if (!object) object = Newest<Object>(Sight::Reachable(), NameOf);
        if (!object) return TapAnywhere();
        const int times = luck.Int(0, 4) ? 1 : luck.Int(2, 4);
        Tell("tap " + NameOf(*object) + (times > 1 ? " quickly" : ""));
        Tap(Sight::PlaceOf(*object), times);
    }
    void TapAnywhere() {
        Tell("tap somewhere");
        Tap(Anywhere());
    }
    /// Looks for one on the map, which the interface may cover.
    void TapUnit() {
        if (!IsPlaying()) return TapAnywhere();
        const std::function nameOf = [](const UnitBase& unit) { return std::to_string(unit.UnitData.SId()); };
        UnitBase* unit = Newest(UnitsManager::GetMany.All(), nameOf);
        if (!unit) return;
        Tell("tap a unit of kind " + nameOf(*unit));
        Hands::TapUnit(*unit);
    }
    /// Takes the finger that is down along, a step a frame, and lifts it.
    void Lead(Vec2 from, Vec2 to, int moves) {
        for (int i = 1; i <= moves; ++i) {
            Pass(1.0 / 60);
            Hand().Move(0, from + (to - from) * (float(i) / float(moves)));
        }
        Hand().Release(0, to);
        Rest();
    }
    void Drag() {
        const Vec2 from = Anywhere(), to = Anywhere();
        Tell("drag");
        Hand().Press(0, from);
        Lead(from, to, luck.Int(2, 60));
    }
    void Do(const std::string& steps) {
        Tell(steps);
        Play(steps);
    }
    /// Long enough to lift a building.
    void HoldAndDrag() {
        const Vec2 from = Anywhere(), to = Anywhere();
        Tell("hold and drag");
        Hand().Press(0, from);
        Pass(luck.Float(0.1f, 1.3f));
        Lead(from, to, luck.Int(1, 40));
    }
    /// Comes down somewhere, wanders, and leaves some steps later.
    void UseThumb() {
        const std::vector<Object*> all = Sight::Reachable();
        const bool aims = !all.empty() && luck.Int(0, 3) > 0;
        const Vec2 at = aims ? Sight::PlaceOf(*all[std::size_t(luck.Int(0, int(all.size())))]) : Anywhere();
        if (!thumb) {
            Tell(fmt::format("thumb down at {} {}", at.x, at.y));
            Hand().Press(1, at);
            thumb = at;
        } else if (luck.Int(0, 3) == 0) {
            Tell("thumb moves");
            Hand().Move(1, at);
            thumb = at;
        } else {
            LiftThumb();
        }
        Pass(luck.Float(0.0f, 0.3f));
    }
    void LiftThumb() {
        if (!thumb) return;
        Tell("thumb up");
        Hand().Release(1, *thumb);
        thumb.reset();
        Rest();
    }
    template <std::size_t N>
    const char* OneOf(const char* const (&all)[N]) {
        return all[luck.Int(0, int(N))];
    }
    void LookAway() { Do(OneOf({"focus off", "focus on"})); }
    void Type() { Do(OneOf({"type Ann", "erase 20", "enter"})); }
    void LoseNetwork() {
        Do(std::string("server ") +
           OneOf({"offline", "online", "delay 4", "delay 0", "drop user/sync next", "error 30 user/sync next"}));
    }
    void ChangeLanguage() {
        const SystemLanguage language = Languages[luck.Int(0, int(std::size(Languages)))].second;
        Do(fmt::format("do language {}", ::NameOf(language)));
    }
    /// Players have none, and three quick taps would open it.
    static void RemoveConsole() { Scene::Get().FindComponent<DebugConsole>()->GetObject().Destroy(); }
    /// Its last sign-in has led to two cities.
    bool ChooseSave() {
        if (!WindowManager::IsWindowOpen<SelectSaveWindow>()) return false;
        Do("wait 1 ; tap SelectSaveWindow/server/button ; wait 1 ; tap SelectSaveWindow/submit/sure");
        return Wait(IsPlaying);
    }
    void StartAgain(bool isKilled) {
        Tell(isKilled ? "kill" : "quit");
        thumb.reset();
        TakeErrors();
        isKilled ? Kill() : Quit();
        ASSERT_TRUE(Start() || ChooseSave()) << "the game does not start any more: " << Get("windows").dump();
        RemoveConsole();
    }
    void Step() {
        const std::pair<int, std::function<void()>> steps[] = {
            {600, [this] { TapSomething(); }},
            {130, [this] { TapAnywhere(); }},
            {60, [this] { TapUnit(); }},
            {60, [this] { owner.PlayUntil([turns = 0]() mutable { return turns++ > 0; }); }},
            {100, [this] { Drag(); }},
            {60, [this] { HoldAndDrag(); }},
            {100, [this] { UseThumb(); }},
            {80, [this] { Wait(luck.Float(0.1f, 2)); }},
            {30, [this] { Do(fmt::format("pinch 640 360 {} {} 0.2", luck.Int(60, 500), luck.Int(60, 500))); }},
            {12, [this] { Do(fmt::format("pause {}", luck.Int(1, 1 << luck.Int(1, 17)))); }},
            {10, [this] { LookAway(); }},
            {10, [this] { Type(); }},
            {10, [this] { LoseNetwork(); }},
            {8, [this] { ChangeLanguage(); }},
            {3, [this] { StartAgain(true); }},
            {2, [this] { StartAgain(false); }}};
        int all = 0;
        for (const auto& [weight, step] : steps) all += weight;
        int chance = luck.Int(0, all);
        for (const auto& [weight, step] : steps)
            if ((chance -= weight) < 0) return step();
    }

    // ---- what must hold

    void TakeErrors() {
        for (const std::string& error : LogBook::Get().TakeErrors()) ADD_FAILURE() << "an error was logged: " << error;
    }
    /// The city's own buttons and a guest's never share the screen.
    static void CheckDefaultScreen() {
        const auto isShown = []<class T>(const T* window) {
            return window && window->ActiveInHierarchy() && !window->IsClosing();
        };
        EXPECT_FALSE(IsPlaying() && isShown(WindowManager::Get<MainInterfaceWindow>()) &&
                     isShown(WindowManager::Get<GuestFriendWindow>()))
            << "two screens at once";
    }
    /// Nothing that was open has left the city behind as it wanted it for itself.
    static void CheckHands() {
        const CameraControlBase& camera = InteractionSystem::CameraControl();
        EXPECT_EQ(camera.MovementType(), CameraMovementType::Default) << "the city cannot be dragged";
        EXPECT_FALSE(camera.IsScaleBlock()) << "or not be pinched";
        EXPECT_TRUE(camera.GetCamera()->IsEnabled()) << "or not be seen";
        EXPECT_EQ(RaycastSystem::Instance().RaycastState(), RaycastState::PickUpManagerActive);
        EXPECT_FALSE(RaycastSystem::Instance().IsLocked()) << "buildings answer no tap";
        EXPECT_FALSE(UISystem::UiRaycastBlocker().IsActive()) << "buttons answer no tap";
        EXPECT_FALSE(Rearranging::IsOn()) << "bubbles and cars stay away";
        EXPECT_FALSE(UISystem::FrozenCity()->GetObject().IsActive()) << "the city is a picture";
        for (const char* counter : {"coins", "bucks", "food", "experience", "happiness", "workers"})
            EXPECT_TRUE(IsOnScreen(std::string("MainDashboard/") + counter)) << counter;
        const std::pair<MainInterfaceElement, const char*> buttons[] = {
            {MainInterfaceElement::ShopButton, "shopButton"},        {MainInterfaceElement::StockButton, "stockButton"},
            {MainInterfaceElement::TransformButton, "editButton"},   {MainInterfaceElement::MapButton, "mapButton"},
            {MainInterfaceElement::FriendButton, "friendsButton"},   {MainInterfaceElement::QuestScroll, "questBubble"},
            {MainInterfaceElement::SettingsButton, "settingsButton"}};
        for (const auto& [element, button] : buttons)
            EXPECT_TRUE(!UserManager::MainUi().IsEnabled(element) || Hands::Sees(button)) << button;
    }
    static bool IsOnScreen(const std::string& path) {
        Object* object = Sight::Find(path);
        const Vec2 place = object ? Sight::PlaceOf(*object) : Vec2(-1), screen(Renderer::Get().ScreenSize());
        return place.x > 0 && place.y > 0 && place.x < screen.x && place.y < screen.y;
    }
    /// The map follows a finger, and a building opens.
    void CheckCityAnswers() {
        const CameraControlBase& camera = InteractionSystem::CameraControl();
        const Vec2 before = camera.Position();
        for (const Vec2 way : {Vec2(250, 0), Vec2(-250, 0), Vec2(0, 200), Vec2(0, -200)})
            if (camera.Position() == before) Hands::Drag(Hands::Middle() + way, Hands::Middle());
        ASSERT_NE(camera.Position(), before) << "the map does not move";

        const auto opens = [this](UnitBase* unit) {
            const int id = unit->UnitData.Id();
            if (unit->IsReady() || !Hands::TapUnit(*unit)) return false;
            Tell(fmt::format("look into the building {}", id));
            return Wait([] { return !Hands::OpenWindows().empty(); }, 3);
        };
        std::vector<UnitBase*> buildings = UnitsManager::GetMany.ByType(UnitClass::CityHallUnit);
        std::ranges::copy(UnitsManager::GetMany.ByType(UnitClass::BuildingUnit), std::back_inserter(buildings));
        EXPECT_TRUE(std::ranges::any_of(buildings, opens)) << "no building opens";
    }
    bool IsAtHome() {
        return IsPlaying() && !ExceptionHandlerSystem::IsWindowOpen() && !TutorialManager::IsTutorialActive() &&
               Get("windows")["open"] == Json::array({"MainInterfaceWindow"}) && Get("placement")["state"] == "none";
    }
    void GoHome() {
        LiftThumb();
        if (App().Quits()) StartAgain(false);
        Do("server online ; server internet on ; server delay 0 ; focus on");
        Wait(5);  // its last taps may have bought something, over a slow line, or ended the game
        if (App().Quits()) StartAgain(false);
        // A tutorial has a finger to follow, and the phone's owner does so.
        if (!owner.PlayUntil([] { return !TutorialManager::IsTutorialActive(); })) return Complain();
        const Json before = Get("wallet");
        const SameCity city;  // it may set out for another town, or be on its way there
        const bool isTravelling = !IsPlaying();
        // A reward that is taken on the way may bring a new level a moment later.
        for (int patience = 60, calm = 0; patience > 0 && calm < 2; --patience) {
            if (Object* way = IsAtHome() ? nullptr : WayOut()) {
                Tell("go home by " + NameOf(*way));
                Tap(Sight::PlaceOf(*way));
            }
            Wait(1);
            if (App().Quits()) StartAgain(false);  // after an error that is the way on
            calm = IsAtHome() ? calm + 1 : 0;
        }
        if (!IsAtHome()) return Complain();
        if (!city || isTravelling) return;
        for (const char* money : {"3", "5"})
            EXPECT_GE(Get("wallet").value(money, 0.), before.value(money, 0.)) << "the way home costs " << money;
    }
    void Complain() {
        std::string ways;
        for (const Object* object : Sight::Reachable()) ways += " " + NameOf(*object);
        ADD_FAILURE() << "no way back to the main screen from " << Get("windows").dump() << Get("placement").dump()
                      << " by" << ways;
    }
    void CheckCity() {
        const Json wallet = Get("wallet");
        for (const auto& [sid, amount] : wallet.items()) EXPECT_GE(amount.get<double>(), 0) << "of " << sid;
        // A worker on the way to a tree is busy, though nothing runs there yet.
        const auto areWorkersBack = [this] {
            const Json workers = Get("workers");
            return workers["free"] == workers["total"] ||
                   std::ranges::any_of(UnitsManager::GetMany.All(), &UnitBase::IsProcess);
        };
        EXPECT_TRUE(Wait(areWorkersBack, 60)) << "nothing runs, but of the workers are free: " << Get("workers").dump();
        // What happens between the sync and the comparison shows up only once, and a request that was lost keeps the
        // next ones waiting. Notifications belong to the device.
        std::vector<std::string> differences;
        for (int tries = 0; tries < 60; ++tries) {
            if (tries == 50) StartAgain(false);  // a craft that ended during a journey is only sent by a start
            EntryPoint::ForceSyncToServer();
            Wait(0.5);
            differences = DifferencesFromServer();
            std::erase_if(differences, [](const std::string& one) { return one.starts_with("PushNotification"); });
            if (!IsPlaying() || differences.empty()) return;
        }
        for (const std::string& difference : differences) ADD_FAILURE() << "after a sync: " << difference;
    }

    static std::string TopWindow() {
        const auto& open = WindowManager::OpenedWindows();
        return std::string(open.empty() ? "none" : open.back()->Type->name);
    }
    static std::string NameOf(const Object& object) {
        return object.Parent() ? object.Parent()->Name + "/" + object.Name : object.Name;
    }

    // ---- where it begins

    /// Seeds take these in turn, and also a new, a middling and a grown city.
    struct Beginning {
        const char *BeforeStart, *InCity;
    };
    static constexpr Beginning beginnings[] = {
        {"", ""},
        {"do tutorials small ; do cut-scenes on", ""},
        {"", "do travel ReraDed ; wait 1 ; wait loaded"},
        {"do tutorials all", ""},
        {"", "do visit 2000002 ; wait 1 ; wait loaded"},
        {"", "do have 3 0 5 0 4 0 9 0 101 0"},  // poor
        {"", "do travel ReraDed ; wait 1 ; wait loaded ; do have 3 0 5 0 9 900"}};

    void Begin() {
        const Beginning& beginning = beginnings[GetParam() % int(std::size(beginnings))];
        const std::filesystem::path cities = Environment::Folder("MONKEY_CITIES");
        if (!cities.empty()) {
            std::set<std::filesystem::path> all;
            for (const auto& city : std::filesystem::directory_iterator(cities)) all.insert(city);
            const auto& city = *std::next(all.begin(), GetParam() % int(all.size()));
            Tell("the city " + city.string());
            std::filesystem::copy(
                city, folder.Path(),
                std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
        }
        ASSERT_TRUE(Start([&] { Do(beginning.BeforeStart); }));
        RemoveConsole();
        if (cities.empty() && !TutorialManager::IsTutorialActive()) Grow(GetParam() % 3);
        if (!TutorialManager::IsTutorialActive()) Do(beginning.InCity);  // a kept city may be in the main tutorial
    }
    /// A new city, a middling one, and one in which everything is open.
    void Grow(int stage) {
        if (stage > 0)
            Play(
                "do give 2 900 ; do recalculate-levels ; do give 3 5000 5 100 9 60 101 30 57 2 602 2 ; do build 305 ; "
                "do build 57 ; do build 311 ; do element TransformButton on ; do element StockButton on");
        if (stage > 1)
            Play(
                "do give 2 20000 ; do recalculate-levels ; do give 3 90000 5 4000 ; do build 310 ; do build 312 ; "
                "do build 313 ; do buy-world 2 ; do element FriendButton on ; do element MapButton on ; "
                "do element NavigationButton on");
    }

    double handTime = 0;
    std::optional<Vec2> thumb;  // its place while it is down
    RandomSource luck{std::uint64_t(GetParam())};
    std::vector<std::string> told;
    std::map<std::string, int> timesTapped, timesSeen;
    Player owner;  // the owner takes the phone back now and then
    const bool tells = Environment::Number("MONKEY_TOLD", 0) != 0;
};

TEST_P(MonkeyTest, BreaksNothing) {
    frameSeconds = 1.0 / std::array{30, 10, 60}[std::size_t(GetParam()) / 3 % 3];
    // Whatever a bad network does to the game is told as an error.
    for (const char* text : {"isNetworkError", "VerifyServer", "Timeout on user", "request timeout", "Request error",
                             "30 - Can not connect", "Error loading", "transfer closed"})
        AllowError(text);
    Begin();
    const int steps = Environment::Number("MONKEY_STEPS", 400);
    for (int step = 1; step <= steps && !HasFailure(); ++step) {
        Step();
        if (App().Quits()) StartAgain(false);  // "New game" ends it
        if (HasFatalFailure()) break;
        TakeErrors();
        CheckDefaultScreen();
        if (tells) std::fprintf(stderr, "@ %s\n", TopWindow().c_str());
        if (step % 100 != 0 && step != steps) continue;
        GoHome();
        if (!HasFailure()) CheckHands();
        if (!HasFailure()) CheckCityAnswers();
        if (!HasFailure()) GoHome();
        if (!HasFailure()) CheckCity();
        TakeErrors();
    }
    if (!HasFailure()) return;
    if (const auto pictures = Environment::Folder("MONKEY_PICTURES"); !pictures.empty())
        Play(fmt::format("shot {}", (pictures / fmt::format("{}.png", GetParam())).string()));
    std::string last;
    for (std::size_t i = told.size() > 40 ? told.size() - 40 : 0; i < told.size(); ++i) last += "\n    " + told[i];
    ADD_FAILURE() << "after " << told.size() << " steps, the last ones:" << last;
}

const int first = Environment::Number("MONKEY_FIRST", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Range(first, first + Environment::Number("MONKEY_SEEDS", 5)));

}  // namespace
