// Years of bad luck with phones, networks and batteries. Whatever happens, the city on the phone and the one on the
// server are what the player has made of them. Each seed is another life; a failing one is a bug. SOAK_SEEDS=500 in the
// environment plays more of them, and SOAK_FIRST chooses the first.
#include <algorithm>
#include <array>
#include <functional>
#include <map>
#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/app/application.h"
#include "engine/core/random.h"
#include "foundation/scene/scene_navigator.h"
#include "localserver/local_server.h"
#include "save/sync/request_saved_data_manager.h"
#include "server/identity/authentification_manager.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "support/environment.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/saves/select_save_window.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

constexpr int Bucks = StockManager::Bucks, Wood = 101;

using Amounts = std::map<int, int>;

/// "-12:3 +13:4": what is missing, and what should not be there.
std::string Difference(const Amounts& seen, const Amounts& known) {
    // A value that differs shows on both sides: 5:1 known and 5:2 seen give "-5:1 +5:2 ". Equal
    // maps give an empty text, which is what Compare expects.
    std::string text;
    const auto add = [&](char sign, const Amounts& items, const Amounts& others) {
        for (const auto& [key, value] : items)
            if (const auto found = others.find(key); found == others.end() || found->second != value)
                text += fmt::format("{}{}:{} ", sign, key, value);
    };
    add('-', known, seen);
    add('+', seen, known);
    return text;
}

/// What the player knows of the city.
struct City {
    // Bucks are not here, because all worlds share them.
    Amounts materials;       // of one world: wood
    Amounts placed, stored;  // buildings: their kinds by id
};

// Plays the game and keeps a simple model of it beside. Each action changes both, and Compare
// holds them against each other after restarts, journeys and changes of the phone. All chance
// comes from the seed, so a failing life can be played again.
class SaveSoak : public GameTest, public testing::WithParamInterface<int> {
protected:
    SaveSoak() : GameTest(NotStarted()) {
        frameSeconds = 0.1;
        AllowError("");  // requests fail here in every way
    }

    // ---- two phones with one account

    void Begin() {
        // The model starts as a copy of what the fresh game shows, and is from then on changed by
        // the player's actions.
        UsePhone("old");
        ASSERT_TRUE(Start());
        SignIn();
        Remember();
        SwitchPhone();
    }
    void SignIn() {
        AuthentificationManager::SetFbProfileId("77");
        SceneNavigator::StartCoroutine(RequestSavedDataManager::StartLoginAsSocial(ShouldSerializeSocial::Fb));
        Wait(1);
        // The question comes up when phone and account have different cities. The choice must
        // bring the account's, for SwitchPhone compares right after it.
        if (WindowManager::IsWindowOpen<SelectSaveWindow>()) {
            auto& window = *WindowManager::Get<SelectSaveWindow>();
            window.SelectButtonAction(2);
            window.SubmitButtonAction();
            Wait(2);
        }
        ASSERT_TRUE(Wait(IsPlaying));
    }
    /// What was lost on the way gets there when the player comes back once more.
    void TellServer() {
        std::vector<std::string> missing;
        // One return may not be enough when troubles are still waiting at the server. Only what is
        // missing after the fifth is reported.
        for (int returns = 0; returns < 5; ++returns) {
            Play("pause 60");
            Wait(2);
            missing = DifferencesFromServer();
            if (missing.empty()) return;
        }
        for (const std::string& difference : missing) ADD_FAILURE() << difference;
    }
    /// The player goes on with the other device when this one has told the server everything.
    void SwitchPhone() {
        // The order matters: an error window would keep the game from syncing, and what the server
        // has not heard before Quit cannot be on the other phone.
        Recover();
        TellServer();
        Quit();
        const std::string other = Installation().filename() == "old" ? "new" : "old";
        // Asked before the other phone is started, because a start leaves its folder behind.
        const bool isNew = !std::filesystem::exists(folder / other);
        UsePhone(other);
        ASSERT_TRUE(Start());
        if (isNew) SignIn();
        Compare("the other phone");
    }

    // ---- what the player does

    void Earn() {
        // Int leaves out its upper bound: (0, 2) is a toss of a coin, and amounts go from 1 to 49.
        const int sid = luck.Int(0, 2) ? Wood : Bucks, amount = luck.Int(1, 50);
        StockManager::Transaction().Add({.Materials = {{sid, amount}}, .IsUnlimited = true});
        Count(sid) += amount;
    }
    void Spend() {
        const int sid = luck.Int(0, 2) ? Wood : Bucks, amount = luck.Int(1, 50);
        // The model decides first and the game has to agree. With 30 wood and a price of 40,
        // Remove must answer false and leave the 30.
        const bool canPay = Count(sid) >= amount;
        EXPECT_EQ(StockManager::Transaction().Remove({.Materials = {{sid, amount}}}), canPay);
        if (canPay) Count(sid) -= amount;
    }
    void Buy() {
        UnitData house(Kinds()[std::size_t(luck.Int(0, 3))]);
        // Read before the house is moved away.
        const int sid = house.SId();
        UnitsManager::PushToStock(std::move(house));
        // The stock does not say which id the house got, so it is the one that the model does not
        // know yet.
        for (const UnitData* unit : UnitsManager::GetStockUnits())
            if (!Here().stored.contains(unit->Id())) Here().stored[unit->Id()] = sid;
    }
    void Place() {
        if (Here().stored.empty()) return Buy();
        // The pair is copied, since its entry is erased below while id and sid are still needed.
        const auto [id, sid] = *std::next(Here().stored.begin(), luck.Int(0, int(Here().stored.size())));
        // The record is copied out before the unit leaves the stock.
        UnitData record = *UnitsManager::GetUnitDataFromStockById(id);
        UnitsManager::RemoveFromStock(id);
        UnitBase* unit = UnitsCreator::CreateUnitBaseOnClone(std::move(record), false);
        ASSERT_TRUE(unit);
        UnitsManager::PushToWorldSave(*unit, false, true);
        Here().stored.erase(id);
        // The id is read from the new unit and not assumed to be the one it had in stock.
        Here().placed[unit->UnitData.Id()] = sid;
    }
    void PutAway() {
        // A copy, so that taking out what cannot be moved leaves the model alone.
        Amounts movable = Here().placed;  // zones are not
        std::erase_if(movable,
                      [kinds = Kinds()](const auto& unit) { return std::ranges::count(kinds, unit.second) == 0; });
        if (movable.empty()) return Buy();
        const auto [id, sid] = *std::next(movable.begin(), luck.Int(0, int(movable.size())));
        UnitBase* unit = UnitsManager::GetSingle.ById(id);
        ASSERT_TRUE(unit);
        // The data must be in the stock before the unit that holds it is destroyed. The building
        // keeps its id there.
        UnitsManager::PushToStock(unit->UnitData);
        unit->Destroy(true);
        Here().placed.erase(id);
        Here().stored[id] = sid;
    }
    void Travel(bool isBrokenOff = false) {
        const WorldName there = world == WorldName::Brannock ? WorldName::ReraDed : WorldName::Brannock;
        SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(there));
        if (isBrokenOff) return BreakOff();
        if (luck.Int(0, 2)) Interrupt();
        Wait(0.5);
        Wait([this, there] {
            return (IsPlaying() && WorldManager::CurrentWorldName() == there) || ExceptionHandlerSystem::IsWindowOpen();
        });
        // The journey may have failed, so the model asks the game where the player is now.
        Look();
    }

    /// The mayor's town never becomes the player's, however the visit ends.
    void Visit() {
        if (world != WorldName::Brannock) return;  // all visits begin there
        SceneNavigator::StartCoroutine(SocialDataManager::FriendListRequest().GoToFriend(SocialDataManager::MayorId));
        if (!luck.Int(0, 3)) return BreakOff();
        if (luck.Int(0, 2)) Interrupt();
        // Until the load begins the game still counts as playing, and the next wait would end at
        // once.
        Wait(0.5);
        Wait([] { return IsPlaying() || ExceptionHandlerSystem::IsWindowOpen(); });
        // The visit did not come about. If an error is shown, the next round of the test recovers
        // from it.
        if (!VisitFriendService::IsVisitingFriend() || !IsPlaying()) return;
        const int gift = luck.Int(1, 50);
        // Bucks belong to the player and not to the town, so a gift received here must still be
        // there at home.
        StockManager::Transaction().Add({.Materials = {{Bucks, gift}}, .IsUnlimited = true});
        bucks += gift;
        if (luck.Int(0, 2)) Disturb();
        if (luck.Int(0, 2)) Play(fmt::format("pause {}", luck.Int(1, 4000)));
        Wait(luck.Int(1, 80));
        // Half of the visits end with the game itself, in the middle of the foreign town. The
        // restart then compares the player's own city.
        if (luck.Int(0, 2)) return StartAgain(luck.Int(0, 2));
        SceneNavigator::StartCoroutine(VisitFriendService::ReturnHome());
        Wait(0.5);
        Wait([] {
            return (IsPlaying() && !VisitFriendService::IsVisitingFriend()) || ExceptionHandlerSystem::IsWindowOpen();
        });
        if (VisitFriendService::IsVisitingFriend() || !IsPlaying()) return StartAgain(false);
        Compare("the visit");
    }

    // ---- what happens to the player

    void Disturb() {
        // A trouble listed twice is twice as likely, here 2 in 12. Most strike one request, but a
        // delay stays until another is set.
        static constexpr const char* troubles[] = {"drop user/sync next",
                                                   "drop user/sync next",
                                                   "repeat user/sync next",
                                                   "error 30 user/sync next",
                                                   "status 503 user/sync next",
                                                   "body <html> user/sync next",
                                                   "offline user/sync next",
                                                   "delay 5",
                                                   "delay 0",
                                                   "drop user/state next",
                                                   "drop world/state next",
                                                   "online"};
        Play("server " + std::string(troubles[luck.Int(0, int(std::size(troubles)))]));
    }
    /// The player puts the phone away in the middle of what goes on, for a minute or a night. The line may be slow.
    void Interrupt() {
        Play(fmt::format("server delay {}", luck.Int(0, 3)));
        // Up to 69 frames pass first, so that the pause can fall on any point of a load.
        for (int frames = luck.Int(0, FramesOfStart); frames > 0; --frames) App().Frame(frameSeconds);
        Play(fmt::format("pause {}", luck.Int(0, 2) ? luck.Int(1, 100) : luck.Int(1, 40000)));
        Play(fmt::format("server delay {}", luck.Int(0, 2)));
    }
    /// An error window leaves the player only one way.
    void Recover() {
        Play("server online");
        Wait([] { return !TransactionVerificationManager::IsRequestSent(); }, 6);  // or its failure would come later
        Wait(0.1);
        // A game that goes on well is left running. Otherwise a new start is the only way out.
        if (!IsPlaying() || ExceptionHandlerSystem::IsWindowOpen()) StartAgain(luck.Int(0, 2) == 0);
    }
    /// The game ends at some point of the journey that has just begun.
    void BreakOff() {
        for (int frames = luck.Int(0, FramesOfStart); frames > 0; --frames) App().Frame(frameSeconds);
        StartAgain(luck.Int(0, 2));
    }
    // Launch does not wait for the city as Start does, so the game can end before it has loaded
    // anything.
    void BreakOffStart(int frames) {
        Launch();
        for (; frames > 0; --frames) App().Frame(frameSeconds);
        luck.Int(0, 2) ? Kill() : Quit();
    }
    void StartAgain(bool isKilled) {
        if (!isKilled) {
            // An orderly end has to finish by itself in time, before the game is taken away.
            App().Close();
            EXPECT_TRUE(Wait([this] { return App().Quits(); }, 2.5));
        }
        isKilled ? Kill() : Quit();
        // Half of the restarts are preceded by one that is itself broken off, which must leave no
        // trace in the city.
        if (luck.Int(0, 2)) BreakOffStart(luck.Int(0, FramesOfStart));
        const auto interrupt = [this] {
            if (!luck.Int(0, 3)) Interrupt();
        };
        // Bad luck may spoil five starts in a row, for each try can be interrupted again. A sixth
        // failure counts as a broken save.
        for (int tries = 0; !Start(interrupt); ++tries) {
            ASSERT_LT(tries, 5) << "the game does not start any more";
            isKilled ? Kill() : Quit();
        }
        Look();
        Compare("a restart");
    }

    // ---- what the player sees

    City& Here() { return worlds[world]; }
    // Materials that the model has not met yet begin at zero.
    int& Count(int sid) { return sid == Bucks ? bucks : Here().materials[sid]; }
    /// The player's first time in a world.
    void Look() {
        world = WorldManager::CurrentWorldName();
        // There is nothing to compare with in a new world, so what is seen there becomes what is
        // known.
        if (!worlds.contains(world)) Remember();
    }
    City Seen() const {
        City city;
        city.materials[Wood] = StockManager::Data().Count(Wood);
        // Everything that stands in the world is counted, also what PutAway cannot move.
        for (const UnitBase* unit : UnitsManager::GetMany.All())
            city.placed[unit->UnitData.Id()] = unit->UnitData.SId();
        for (const UnitData* unit : UnitsManager::GetStockUnits()) city.stored[unit->Id()] = unit->SId();
        return city;
    }
    void Remember() {
        world = WorldManager::CurrentWorldName();
        bucks = StockManager::Data().Count(Bucks);
        worlds[world] = Seen();
    }
    void Compare(const char* after) {
        Look();
        const City seen = Seen();
        // The model is passed as what is known, so a minus marks what the player has lost.
        EXPECT_EQ(Difference(seen.materials, Here().materials), "") << "materials after " << after;
        EXPECT_EQ(Difference(seen.placed, Here().placed), "") << "buildings after " << after;
        EXPECT_EQ(Difference(seen.stored, Here().stored), "") << "stock after " << after;
        EXPECT_EQ(StockManager::Data().Count(Bucks), bucks) << "after " << after;
    }
    void Step() {
        // What the player does most comes first. Loads take long, so there are few.
        const std::pair<int, std::function<void()>> steps[] = {
            {29, [this] { Earn(); }},
            {20, [this] { Spend(); }},
            {13, [this] { Place(); }},
            {10, [this] { PutAway(); }},
            {8, [this] { Buy(); }},
            {8, [this] { Disturb(); }},
            {5, [this] { Wait(luck.Int(1, 80)); }},
            {2, [this] { Play(fmt::format("pause {}", luck.Int(1, 4000))), Wait(luck.Int(0, 2)); }},
            {1, [this] { EntryPoint::ForceSyncToServer(), Interrupt(); }},
            {1, [this] { Travel(!luck.Int(0, 3)); }},
            {1, [this] { Visit(); }},
            {1, [this] { StartAgain(true); }},
            {1, [this] { luck.Int(0, 2) ? SwitchPhone() : StartAgain(false); }}};
        // The weights add up to 100, and chance goes from 0 to 99, so one step is always found. A
        // chance of 55 falls to 26, to 6 and then to -7, which is Place.
        int chance = luck.Int(0, 100);
        for (const auto& [weight, step] : steps)
            if ((chance -= weight) < 0) return step();
    }

    static constexpr int FramesOfStart = 70;  // a few more than the longest one takes
    /// The kinds of building that the town can build.
    std::array<int, 3> Kinds() const {
        // Three for each world, which the choice in Buy relies on.
        return world == WorldName::Brannock ? std::array{605, 310, 5345} : std::array{2601, 2604, 2057};
    }

    RandomSource luck{std::uint64_t(GetParam())};
    WorldName world{};
    std::map<WorldName, City> worlds;
    int bucks = 0;
};

// Plays up to 500 steps and then brings everything to rest, to see that both worlds, a restart and
// the server agree with the model.
TEST_P(SaveSoak, TheCityIsWhatThePlayerHasMadeOfIt) {
    Begin();
    // It stops at the first failure, because a model that has parted from the game would fail at
    // every later comparison.
    for (int step = 0; step < 500 && !HasFailure(); ++step) {
        SCOPED_TRACE(step);
        if (!IsPlaying() || ExceptionHandlerSystem::IsWindowOpen()) Recover();
        Step();
        Wait(0.05);
    }
    if (HasFailure()) return;
    // Two journeys lead there and back, so that both worlds are compared.
    for (int journey = 0; journey < 2; ++journey) {
        Recover();
        const WorldName home = world;
        Travel();
        EXPECT_NE(world, home);
        Compare("the journey");
    }
    StartAgain(false);
    TellServer();
}

TEST_P(SaveSoak, ANewInstallationThatEndsAtAnyPointOfItsStartLeavesTheCityAlone) {
    ASSERT_TRUE(Start());
    Remember();
    // The order is needed: Place takes the house that Buy has put into the stock.
    Earn(), Buy(), Place();
    Play("pause 60");
    Wait(2);
    Quit();
    // The game was told to the server and quit before. Without its store the phone starts anew and
    // has to get the city from there.
    std::filesystem::remove(Installation() / "store.sqlite");
    // Each start gets one frame further, until it has come as far as `goal`.
    const auto breakOffUntil = [&](const std::function<bool()>& goal) {
        // The first start gets no time at all, the second 0.1 seconds, and so on. The game is
        // ended each time, also when the goal is reached.
        for (int frames = 0; frames < FramesOfStart; ++frames) {
            Launch();
            const bool isThere = Wait(goal, frames * frameSeconds);
            luck.Int(0, 2) ? Kill() : Quit();
            if (isThere) return true;
        }
        return false;
    };
    ASSERT_TRUE(breakOffUntil(WindowManager::IsWindowOpen<SelectSaveWindow>));
    // The starts that were broken off must not have answered the question for the player.
    ASSERT_FALSE(Start()) << "they have not chosen yet";
    Play("wait 1 ; tap SelectSaveWindow/server/button ; wait 0.5 ; tap SelectSaveWindow/submit/sure");
    // The kill falls at a random point after the choice, while the city may be half taken over.
    Wait(luck.Int(1, FramesOfStart) * frameSeconds);
    Kill();
    ASSERT_TRUE(breakOffUntil(EntryPoint::IsWorldLoaded));
    ASSERT_TRUE(Start());
    Compare("the new installation");
    TellServer();
}

// Without the variables a single life with seed 0 is played. A first of 10 and 3 seeds give 10, 11
// and 12.
const int first = Environment::Number("SOAK_FIRST", 0);
INSTANTIATE_TEST_SUITE_P(Seeds, SaveSoak, testing::Range(first, first + Environment::Number("SOAK_SEEDS", 1)));

}  // namespace
