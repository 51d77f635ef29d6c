// A player follows the finger of each tutorial, and something is different from what its author had in mind: from the
// beginning on, or from one of its steps on. The tutorial ends or gives up, and leaves the player on the main screen;
// it never locks them in. Each oddity meets one tutorial here. LESSONS=all plays all with all, at each step;
// LESSONS=port, or LESSONS=kill, what has that in its name. LESSONS_TOLD=1 tells what the player does, and
// LESSONS_PICTURES=FOLDER gets what they saw last where they were locked in.
#include <fmt/format.h>

#include <array>
#include <cstdio>
#include <nlohmann/json.hpp>
#include <random>

#include "economy/stock/stock_manager.h"
#include "engine/app/sight.h"
#include "engine/console/debug_console.h"
#include "engine/core/clock.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvases.h"
#include "interaction/raycast_system.h"
#include "player/hands.h"
#include "player/player.h"
#include "support/environment.h"
#include "support/game_test.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

// One tutorial and how to reach it. BeforeStart is played while the game starts and City once it
// runs; Trigger then asks for the tutorial, and is empty where it begins without being asked.
// FirstStep and LastStep, both included, bound the steps at which an oddity is tried when LESSONS
// is set.
struct Lesson {
    const char *Name, *BeforeStart, *City, *Trigger;
    std::vector<int> Buildings;  // the kinds of building that the tutorial is about
    int FirstStep, LastStep;
};

const std::array<Lesson, 5> lessons{{
    {"main", "do tutorials all", "", "", {81, 321, 57, 392, 703}, 6, 32},
    {"edit",
     "do tutorials small",
     "do gifts quiet ; do have 2 200 3 500 ; do recalculate-levels ; do element TransformButton on ; wait 2",
     "tap editButton",
     {5019},
     1,
     15},
    {"friends",
     "do tutorials small",
     "do gifts quiet ; do have 2 3000 ; do recalculate-levels ; do element FriendButton on ; wait 2",
     "tap friendsButton",
     {5019},
     1,
     13},
    {"map",
     "do tutorials small",
     "do gifts quiet ; do have 2 3000 ; do recalculate-levels ; do element MapButton on ; wait 2",
     "tap mapButton",
     {5019},
     1,
     3},
    {"port",
     "do tutorials small",
     "do gifts quiet ; do have 3 9000 9 100 101 100 26 100 ; do build 313 ; do upgrade 431 ; do finish 431 ; do click "
     "431 ; do buy-world 2 ; do travel ReraDed ; wait 1 ; wait loaded ; do have 3 9000 9 100 101 100 26 100 ; do build "
     "2313 ; do upgrade 436 ; do finish 436 ; do click 436 ; wait 1",
     "do click 436",
     {2313},
     1,
     9},
}};

class LessonTest;
// Something that goes differently. Happen is a plain function pointer, so its lambdas capture
// nothing and reach the game only through the test that they are given. Usually and AtStep matter
// only when LESSONS is empty.
struct Oddity {
    const char* Name;
    void (*Happen)(LessonTest& test);
    const char* Usually;  // the tutorial that it meets, and the step; 0: from the beginning on
    int AtStep;
};

// Points into the two tables, which live as long as the program, so a case is cheap to copy.
struct Case {
    const Lesson* Taught;
    const Oddity* Odd;
    int Step;  // 0: from the beginning on
};

// Plays one lesson with one oddity. The members of GameTest are made public here because the
// oddities are functions outside the class.
class LessonTest : public GameTest, public testing::WithParamInterface<Case> {
public:
    using GameTest::AllowError;
    using GameTest::App;
    using GameTest::Get;
    using GameTest::Play;

    const Lesson& Taught() const { return *GetParam().Taught; }
    /// Those buildings of the tutorial that stand in the city.
    std::vector<UnitBase*> Buildings() const {
        // Looked up anew on each call, because oddities may sell or put away buildings; kinds that
        // are not in the city are left out, so the list may be empty.
        std::vector<UnitBase*> all;
        for (const int sid : Taught().Buildings)
            if (UnitBase* unit = UnitsManager::GetSingle.BySid(sid)) all.push_back(unit);
        return all;
    }
    void ToEachBuilding(const char* operation, bool (*isPossible)(const UnitBase&) = nullptr) {
        // The ids are collected before anything is played, since an operation such as demolish may
        // destroy units and leave their pointers dangling. Without a condition all the buildings
        // take part.
        std::vector<int> ids;
        for (const UnitBase* unit : Buildings())
            if (!isPossible || isPossible(*unit)) ids.push_back(unit->UnitData.Id());
        for (const int id : ids) Play(fmt::format(fmt::runtime(operation), id));
    }
    void UseScreen(Int2 size) {
        // Both must get the same size: one sets what is drawn, the other how the interface is laid
        // out.
        Renderer::Get().Resize(size);
        Canvases::Get().SetScreen(size);
    }
    /// Taps, holds, drags and pinches all over the screen, and rests a thumb on it.
    void Fidget() {
        Scene::Get().FindComponent<DebugConsole>()->GetObject().Destroy();  // which fingers would open
        // The seed depends only on the step, so a failing case repeats with the same gestures;
        // step 17 uses seed 18.
        std::minstd_rand luck(unsigned(GetParam().Step) + 1);
        // Gives 0 to most - 1, so most must be above zero.
        const auto upTo = [&](int most) { return int(luck() % unsigned(most)); };
        for (int i = 0; i < 40; ++i) {
            const int x = upTo(1280), y = upTo(720), toX = upTo(1280), toY = upTo(720);
            // All six texts are built in each round, and their random numbers are drawn from top
            // to bottom even for gestures that are not chosen. A change to one line therefore
            // changes all the later gestures of the same seed.
            const std::string gestures[] = {
                fmt::format("tap {} {}", x, y),
                fmt::format("tap {} {} ; tap {} {}", x, y, x, y),
                fmt::format("hold {} {} {}", x, y, 0.1 * upTo(12)),
                fmt::format("drag {} {} {} {} {}", x, y, toX, toY, 0.05 * upTo(10)),
                fmt::format("pinch {} {} 300 100 0.2", x, y),
                fmt::format("press {} {} 1 ; tap {} {} ; lift 1", x, y, toX, toY),
            };
            Play(gestures[upTo(int(std::size(gestures)))]);
            Hands::Wait(0.05 * upTo(10));
        }
    }
    /// Killed, and back a day later.
    void LoseBattery() {
        Kill();
        Restart(86400);
        // Asks for the tutorial again if it did not resume by itself after the restart.
        Begin();
    }

protected:
    // The game is not started here, because the lesson's BeforeStart must be played during the
    // start, and the test does that itself.
    LessonTest() : GameTest(NotStarted()) {
        player.Told.Subscribe([this](const std::string& what) {
            told.push_back(what);
            if (Environment::Number("LESSONS_TOLD", 0)) std::fprintf(stderr, "%s\n", what.c_str());
        });
    }

    void Begin() {
        // Nothing to do when the tutorial already runs or begins without a trigger. LoseBattery
        // relies on this when it calls Begin a second time.
        if (TutorialManager::IsTutorialActive() || !*Taught().Trigger) return;
        const bool isAsked = std::string_view(Taught().Trigger).starts_with("tap");
        if (isAsked) PlayUntil(IsAtHome);  // a tutorial cannot be asked for in a friend's town, or from behind a window
        // A trigger that clicks a building needs one in the city; an oddity from the beginning on
        // may have removed it.
        if (!isAsked && Buildings().empty()) return;
        Play(Taught().Trigger);
        Hands::Wait(1);
    }
    bool PlayUntil(const std::function<bool()>& condition) {
        // In seconds of the game's clock, not of real time, and counted anew for each call.
        constexpr double MostSeconds = 900;
        const double end = Clock::Get().UnixTime() + MostSeconds;
        const double* last = &end;
        // The player also stops when the time is up, so the condition is asked once more to tell
        // success from a timeout. It may be called many times and must not change anything.
        return player.PlayUntil([&] { return condition() || Clock::Get().UnixTime() > *last; }) && condition();
    }
    // The end of a tutorial is not enough: the blocker, the locked raycasts or a canvas that
    // ignores pointers would each leave a main screen that looks normal but does not react. All of
    // them must be gone, with no window open.
    static bool IsAtHome() {
        return IsPlaying() && !TutorialManager::IsTutorialActive() && Hands::OpenWindows().empty() &&
               Sight::Find("MainInterfaceWindow") && !UISystem::UiRaycastBlocker().IsActive() &&
               !RaycastSystem::Instance().IsLocked() && UISystem::Canvas().CanvasGroup().BlocksPointers;
    }

    Player player;
    std::vector<std::string> told;
};

// ---- what may be different

const Oddity oddities[] = {
    {"smallScreen",
     [](LessonTest& test) {
         // A ratio of 4:3, narrower than the 16:9 of 1280 by 720.
         test.UseScreen({1024, 768});
     },
     "port", 0},
    {"longScreen",
     [](LessonTest& test) {
         // A ratio of 20:9, wider than 16:9.
         test.UseScreen({1600, 720});
     },
     "main", 0},
    {"German", [](LessonTest& test) { test.Play("do language German"); }, "friends", 0},
    {"Russian", [](LessonTest& test) { test.Play("do language Russian"); }, "edit", 0},
    {"slowServer", [](LessonTest& test) { test.Play("server delay 4"); }, "friends", 0},
    {"offline",
     [](LessonTest& test) {
         test.AllowError("");
         test.Play("server offline");
     },
     "friends", 2},
    {"poor", [](LessonTest& test) { test.Play("do have 3 0 5 0 101 0 9 0 364 0"); }, "port", 4},
    {"fullStock", [](LessonTest& test) { test.Play("do have 101 5000 102 5000 364 5000"); }, "port", 0},
    {"favourites",
     [](LessonTest& test) {
         for (const int sid : {378, 109, 113, 114, 102, 107, 108, 103, 104, 111, 105, 106}) {
             test.Play(fmt::format("do have {} 10", sid));
             StockManager::Data().SetFavoriteState(sid, true);
         }
     },
     "port", 0},
    {"near", [](LessonTest& test) { test.Play("do look 0 0 3"); }, "edit", 0},
    {"far", [](LessonTest& test) { test.Play("do look 0 0 20"); }, "edit", 3},
    {"putAway",
     [](LessonTest& test) {
         // Only buildings that the game itself would let into the stock are put away.
         test.ToEachBuilding("do put-away {}",
                             [](const UnitBase& unit) { return UnitsManager::IsCanBePutInStock(unit.UnitData); });
     },
     "edit", 7},
    {"sold", [](LessonTest& test) { test.ToEachBuilding("do demolish {}"); }, "main", 10},
    {"upgraded",
     [](LessonTest& test) {
         // The activity is checked first, and units without one are passed over.
         test.ToEachBuilding("do set-level {} 2", [](const UnitBase& unit) {
             return unit.UpgradeActivity && unit.UnitAdminData->IsCanUpgrade();
         });
     },
     "main", 8},
    {"dialog", [](LessonTest& test) { test.Play("do play-dialog 100"); }, "edit", 5},
    {"window", [](LessonTest& test) { test.Play("do needs-level 9"); }, "port", 5},
    {"levelUp", [](LessonTest& test) { test.Play("do gifts shown ; do have 2 9000 ; do recalculate-levels"); }, "map",
     2},
    {"reward", [](LessonTest& test) { test.Play("do reward-window title text 3 100"); }, "friends", 9},
    {"payment", [](LessonTest& test) { test.Play("do app-store late 1 ; do buy-offer 2 ; wait 3"); }, "port", 6},
    {"dayAway", [](LessonTest& test) { test.Play("pause 86400"); }, "port", 7},
    {"killed", [](LessonTest& test) { test.LoseBattery(); }, "edit", 10},
    {"newSave", [](LessonTest& test) { test.Play("do new-save ; wait 1 ; wait loaded"); }, "friends", 7},
    {"journey",
     [](LessonTest& test) {
         // Picks the other world, so that the journey always leaves the one where the lesson
         // plays.
         const bool isInBay = WorldManager::CurrentWorldName() == WorldName::Brannock;
         test.Play(fmt::format("do travel {} ; wait 1 ; wait loaded", isInBay ? "ReraDed" : "Brannock"));
     },
     "edit", 8},
    {"visit", [](LessonTest& test) { test.Play("do visit 2000002 ; wait 1 ; wait loaded"); }, "map", 1},
    {"fidgets", [](LessonTest& test) { test.Fidget(); }, "main", 17},
    {"secondLesson",
     [](LessonTest&) {
         // The results are not looked at: a second lesson may start or be refused, as long as the
         // player gets home in the end.
         for (const auto name : {TutorialNames::EditMode, TutorialNames::Social, TutorialNames::Map})
             TutorialManager::TryStartTimeline(name);
     },
     "port", 2},
};

// Without LESSONS each oddity gives one case, with its usual tutorial and step. With a tutorial's
// name that tutorial meets every oddity, once from the beginning and once at each step: port has
// steps 1 to 9, so 10 cases for each oddity. With an oddity's name it meets all five tutorials,
// which makes 72 cases.
std::vector<Case> Cases() {
    const std::string wanted = Environment::Text("LESSONS");
    std::vector<Case> all;
    for (const Oddity& odd : oddities)
        for (const Lesson& lesson : lessons) {
            // The conversion to a string makes this compare the text and not two pointers.
            if (wanted.empty() && odd.Usually == std::string(lesson.Name)) all.push_back({&lesson, &odd, odd.AtStep});
            if (wanted != "all" && wanted != lesson.Name && wanted != odd.Name) continue;
            all.push_back({&lesson, &odd, 0});
            for (int step = lesson.FirstStep; step <= lesson.LastStep; ++step) all.push_back({&lesson, &odd, step});
        }
    return all;
}
// GoogleTest allows only letters, digits and underscores in such names, so the names in both
// tables must keep to them. The poor oddity in the port lesson at step 4 becomes port_poor_4.
std::string NameOf(const testing::TestParamInfo<Case>& info) {
    const auto& [lesson, odd, step] = info.param;
    return fmt::format("{}_{}_{}", lesson->Name, odd->Name, step);
}

// Starts the game, prepares the city, lets the oddity happen and then plays on until the tutorial
// is over and the main screen reacts again. On failure it tells the step, the open windows, what
// still blocks the player and the last things they did.
TEST_P(LessonTest, NeverLocks) {
    const auto& [lesson, odd, step] = GetParam();
    AllowError("User don't have building");  // the building was sold, and the tutorial is over
    ASSERT_TRUE(Start([&] { Play(lesson->BeforeStart); }));
    Play(lesson->City);
    // Happens before the tutorial is asked for, so that it meets the change from its first step.
    if (step == 0) odd->Happen(*this);
    Begin();
    if (step > 0) {
        // Waits for the step or any later one, as a step may pass between two looks. It also stops
        // when the tutorial ends early, and the oddity then happens without it.
        PlayUntil([&] { return TutorialManager::StateIndex() >= step || !TutorialManager::IsTutorialActive(); });
        Hands::Wait(0.4);
        odd->Happen(*this);
    }
    // Two waits with a time limit each: first the tutorial must end, then the player must get back
    // to the main screen.
    const bool isOver = PlayUntil([] { return !TutorialManager::IsTutorialActive(); }) && PlayUntil(IsAtHome);
    // An error reported on the way also leads to the report below, even if the player got home;
    // the message then lacks the word locked.
    if (isOver && !HasFailure()) return;
    const std::filesystem::path pictures = Environment::Folder("LESSONS_PICTURES");
    if (!pictures.empty()) Play(fmt::format("shot {}/{}_{}_{}.png", pictures.string(), lesson->Name, odd->Name, step));
    std::string last;
    // Keeps the last 15 lines: of 40 told, those from index 25 on. The comparison comes before the
    // subtraction because the size is unsigned and would wrap around below 15.
    for (std::size_t i = told.size() > 15 ? told.size() - 15 : 0; i < told.size(); ++i) last += "\n    " + told[i];
    ADD_FAILURE() << (isOver ? "" : "locked ") << "at step " << TutorialManager::StateIndex() << " under "
                  << Get("windows").dump() << (UISystem::UiRaycastBlocker().IsActive() ? " blocked" : "")
                  << (RaycastSystem::Instance().IsLocked() ? " with a deaf city" : "") << last;
}

INSTANTIATE_TEST_SUITE_P(Table, LessonTest, testing::ValuesIn(Cases()), NameOf);

}  // namespace
