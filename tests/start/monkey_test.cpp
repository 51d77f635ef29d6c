// A monkey has got hold of the phone: it taps whatever can be tapped, drags, pinches, leaves, loses the network and the
// battery. The game must bear it, and the city must come through. A failing seed is a bug. MONKEY_SEEDS=200 in the
// environment plays more of them, MONKEY_FIRST chooses the first, MONKEY_STEPS how long each lasts, and MONKEY_TOLD=1
// tells every step.
#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/app/sight.h"
#include "engine/core/log_book.h"
#include "engine/core/random.h"
#include "engine/input/input.h"
#include "engine/render/renderer.h"
#include "engine/scene/object.h"
#include "foundation/failures/exception_handler_system.h"
#include "start/entry_point.h"
#include "support/game_test.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

namespace {

// A variable that is set but holds no number counts as 0, not as `otherwise`: MONKEY_STEPS=many
// would play no step.
int Number(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

// `luck` is seeded with the test's parameter and makes the monkey's choices, `told` collects them
// for the report of a failure, and `timesTapped` steers it to what it has tried less. The first
// half acts; the second brings the game back to its main screen and compares the city with the
// server's.
class MonkeyTest : public GameTest, public testing::WithParamInterface<int> {
protected:
    // ---- what a monkey does

    Vec2 Anywhere() {
        const Vec2 screen(Renderer::Get().ScreenSize());
        return {luck.Float(1, screen.x - 1), luck.Float(1, screen.y - 1)};
    }
    // Called before the deed, so with `tells` a crash leaves the last one told on stderr.
    void Tell(const std::string& what) {
        told.push_back(what);
        if (tells) std::fprintf(stderr, "%s\n", what.c_str());
    }
    void Tap(Vec2 at, int times = 1) {
        for (; times > 0; --times) {
            Input::Get().Press(0, at);
            App().Frame(frameSeconds);
            Input::Get().Release(0, at);
            App().Frame(frameSeconds);
        }
    }
    void TapSomething() {
        const std::vector<Object*> all = Sight::Reachable();
        if (all.empty()) return TapAnywhere();
        // What it knows well bores it, or it would spend its life among the bank's buttons.
        Object* newest = nullptr;
        // Four draws, of which the least tapped wins. The same object may be drawn twice, and one
        // not yet in the map counts as 0.
        for (int i = 0; i < 4; ++i) {
            Object* one = all[std::size_t(luck.Int(0, int(all.size())))];
            if (!newest || timesTapped[NameOf(*one)] < timesTapped[NameOf(*newest)]) newest = one;
        }
        Object& object = *newest;
        ++timesTapped[NameOf(object)];
        // Int leaves out its upper bound: three times out of four this is one tap, else two or
        // three.
        const int times = luck.Int(0, 4) ? 1 : luck.Int(2, 4);
        Tell("tap " + NameOf(object) + (times > 1 ? " quickly" : ""));
        // The place is worked out before the first tap, which may remove the object; further taps
        // follow at the same spot.
        Tap(Sight::PlaceOf(object), times);
    }
    void TapAnywhere() {
        Tell("tap somewhere");
        Tap(Anywhere());
    }
    void Drag() {
        const Vec2 from = Anywhere(), to = Anywhere();
        Tell("drag");
        Input::Get().Press(0, from);
        const int frames = luck.Int(2, 30);
        for (int i = 1; i <= frames; ++i) {
            App().Frame(frameSeconds);
            // The last move, at i == frames, ends at `to`; with 4 frames they stand at 1/4, 1/2,
            // 3/4 and 1 of the way. The frame after the loop lets the game see that before the
            // release.
            Input::Get().Move(0, from + (to - from) * (float(i) / float(frames)));
        }
        App().Frame(frameSeconds);
        Input::Get().Release(0, to);
        App().Frame(frameSeconds);
    }
    void Do(const std::string& steps) {
        Tell(steps);
        Play(steps);
    }
    void LoseNetwork() {
        static constexpr const char* troubles[] = {
            "offline", "online", "delay 4", "delay 0", "drop user/sync next", "error 30 user/sync next"};
        Do("server " + std::string(troubles[luck.Int(0, int(std::size(troubles)))]));
    }
    void StartAgain(bool isKilled) {
        Tell(isKilled ? "kill" : "quit");
        TakeErrors();
        isKilled ? Kill() : Quit();
        // ASSERT leaves only this function; the test has to ask HasFatalFailure to stop as well.
        ASSERT_TRUE(Start()) << "the game does not start any more";
    }
    void Step() {
        // The weights add up to the 993 drawn below; who changes one must change that number too.
        // A pause's upper limit is itself a power of two drawn from 2 to 65536, so short ones and
        // long ones both come up.
        const std::pair<int, std::function<void()>> steps[] = {
            {600, [this] { TapSomething(); }},
            {150, [this] { TapAnywhere(); }},
            {100, [this] { Drag(); }},
            {80, [this] { Wait(luck.Float(0.1f, 2)); }},
            {30, [this] { Do(fmt::format("pinch 640 360 {} {} 0.2", luck.Int(60, 500), luck.Int(60, 500))); }},
            {12, [this] { Do(fmt::format("pause {}", luck.Int(1, 1 << luck.Int(1, 17)))); }},
            {10, [this] { LoseNetwork(); }},
            {6, [this] { Do(luck.Int(0, 2) ? "do language German" : "do language English"); }},
            {3, [this] { StartAgain(true); }},
            {2, [this] { StartAgain(false); }}};
        // A draw of 700 falls to 100 after the first weight and below 0 after the second, so it
        // taps anywhere.
        int chance = luck.Int(0, 993);
        for (const auto& [weight, step] : steps)
            if ((chance -= weight) < 0) return step();
    }

    // ---- what must hold

    void TakeErrors() {
        for (const std::string& error : LogBook::Get().TakeErrors()) ADD_FAILURE() << "an error was logged: " << error;
    }
    bool IsAtHome() {
        return IsPlaying() && !ExceptionHandlerSystem::IsWindowOpen() &&
               Get("windows")["open"] == Json::array({"MainInterfaceWindow"}) && Get("placement")["state"] == "none";
    }
    /// A player who wants out presses what looks like it.
    void GoHome() {
        // In order of preference: "close" wins over "ok" when both can be reached. Names have to
        // match in full.
        static constexpr const char* waysOut[] = {"close",  "cross", "cancel",  "hide", "home", "back",
                                                  "return", "take",  "collect", "next", "ok",   "later"};
        // The troubles of earlier steps end first, or a lost network could open its window again
        // and again.
        Play("server online ; server internet on ; server delay 0 ; wait 1");
        for (int tries = 0; tries < 60 && !IsAtHome(); ++tries) {
            const std::vector<Object*> all = Sight::Reachable();
            Object* way = nullptr;
            for (const char* name : waysOut) {
                const auto found = std::ranges::find(all, name, &Object::Name);
                if (found != all.end() && !way) way = *found;
            }
            // Tries 3, 7, 11 and so on press anything at all, in case the preferred way only leads
            // round in a circle.
            if (tries % 4 == 3 && !all.empty()) way = all[std::size_t(luck.Int(0, int(all.size())))];
            Tell(way ? "go home by " + NameOf(*way) : "go home by a tap");
            Tap(way ? Sight::PlaceOf(*way) : Anywhere());
            Wait(1);
        }
        EXPECT_TRUE(IsAtHome()) << "no way back to the main screen from " << Get("windows").dump()
                                << Get("placement").dump();
    }
    void CheckCity() {
        const Json wallet = Get("wallet");
        for (const auto& [sid, amount] : wallet.items()) EXPECT_GE(amount.get<double>(), 0) << "of " << sid;
        // A worker on his way to a tree is busy, though nothing runs there yet.
        const auto areWorkersBack = [this] {
            const Json workers = Get("workers");
            return workers["free"] == workers["total"] ||
                   std::ranges::any_of(UnitsManager::GetMany.All(), &UnitBase::IsProcess);
        };
        EXPECT_TRUE(Wait(areWorkersBack, 60)) << "nothing runs, but of the workers are free: " << Get("workers").dump();
        // What happens between the sync and the comparison shows up only once. Notifications belong to the device.
        std::vector<std::string> differences;
        // A lasting difference survives all four rounds; the first round without one ends the
        // check.
        for (int tries = 0; tries < 4; ++tries) {
            EntryPoint::ForceSyncToServer();
            Wait(0.5);
            differences = DifferencesFromServer();
            std::erase_if(differences, [](const std::string& one) { return one.starts_with("PushNotification"); });
            if (!IsPlaying() || differences.empty()) return;
        }
        for (const std::string& difference : differences) ADD_FAILURE() << "after a sync: " << difference;
    }

    // The parent's name keeps equally named buttons of different parents apart.
    static std::string NameOf(const Object& object) {
        return object.Parent() ? object.Parent()->Name + "/" + object.Name : object.Name;
    }

    /// A new city, a middling one, and one in which everything is open.
    void Grow(int stage) {
        // A later stage includes the earlier one: stage 2 plays both blocks.
        if (stage > 0)
            Play(
                "do give 2 900 ; do recalculate-levels ; do give 3 5000 5 100 9 60 101 30 57 2 602 2 ; do build 305 ; "
                "do build 57 ; do build 311 ; do element TransformButton on ; do element StockButton on");
        if (stage > 1)
            Play(
                "do give 2 20000 ; do recalculate-levels ; do give 3 90000 5 4000 ; do build 310 ; do build 312 ; "
                "do build 313 ; do element FriendButton on ; do element MapButton on ; do element NavigationButton on "
                "; "
                "do buy-world 2");
    }

    RandomSource luck{std::uint64_t(GetParam())};
    std::vector<std::string> told;
    std::map<std::string, int> timesTapped;
    const bool tells = Number("MONKEY_TOLD", 0) != 0;
};

TEST_P(MonkeyTest, BreaksNothing) {
    frameSeconds = 1.0 / 30;
    // Whatever a bad network does to the game is told as an error.
    for (const char* text : {"isNetworkError", "VerifyServer", "Timeout on user", "request timeout", "Request error",
                             "30 - Can not connect", "Error loading", "transfer closed"})
        AllowError(text);
    // Seeds 0, 1 and 2, the default, get one city of each kind, seed 3 a new one again.
    Grow(GetParam() % 3);
    const int steps = Number("MONKEY_STEPS", 400);
    for (int step = 1; step <= steps && !HasFailure(); ++step) {
        Step();
        if (App().Quits()) StartAgain(false);  // "New game" ends it
        // A game that did not start has no main screen to go back to.
        if (HasFatalFailure()) break;
        TakeErrors();
        // The way home and the comparison come at each 200th step and at the last: for 500 steps
        // at 200, 400 and 500.
        if (step % 200 != 0 && step != steps) continue;
        GoHome();
        if (!HasFailure()) CheckCity();
        TakeErrors();
    }
    if (!HasFailure()) return;
    std::string last;
    // The sizes are unsigned, so with 40 or fewer entries it has to begin at 0 rather than
    // subtract.
    for (std::size_t i = told.size() > 40 ? told.size() - 40 : 0; i < told.size(); ++i) last += "\n    " + told[i];
    ADD_FAILURE() << "after " << told.size() << " steps, the last ones:" << last;
}

// Range leaves out its end: MONKEY_FIRST=7 with MONKEY_SEEDS=2 plays 7 and 8.
const int first = Number("MONKEY_FIRST", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Range(first, first + Number("MONKEY_SEEDS", 3)));

}  // namespace
