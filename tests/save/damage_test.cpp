// What breaks on the device or on the server costs the player no city.
#include <sys/resource.h>

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <map>
#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "engine/store/store.h"
#include "localserver/local_server.h"
#include "save/unreadable_records.h"
#include "server/identity/authentification_manager.h"
#include "start/entry_point.h"
#include "support/game_test.h"
#include "ui/main/errors/exception_handler_system.h"
#include "units/units_creator.h"
#include "units/units_manager.h"

namespace {

// The key of the list of unit ids in one world. With "_" and an id behind it, as in
// "UnitsManager_Brannock_WorldUnit_5", it is the key of that unit's own record.
const std::string Buildings = "UnitsManager_Brannock_WorldUnit", MarkOfCopy = "SaveMark_User";

// Turns the sound text of a record into what the next start finds. An empty result stands for a
// missing record, because KillWith deletes the key instead of writing it.
struct Damage {
    const char* name;
    std::string (*of)(const std::string& record);
};
constexpr Damage Damages[] = {
    {"cut off", [](const std::string& record) { return record.substr(0, record.size() / 2); }},
    {"{}", [](const std::string&) { return std::string("{}"); }},
    {"[]", [](const std::string&) { return std::string("[]"); }},
    {"null", [](const std::string&) { return std::string("null"); }},
    {"a member of the wrong type",
     [](const std::string& record) {
         Json tree = Json::parse(record);
         // The first member always changes its kind: a structured one becomes 7, a plain one
         // becomes {}. So {"StockMaterials":{"5":81}} becomes {"StockMaterials":7}, which still
         // parses and can be refused only by whoever knows the expected type.
         tree.front() = tree.front().is_structured() ? Json(7) : Json::object();
         return tree.dump();
     }},
    {"300 brackets", [](const std::string&) { return std::string(300, '[') + std::string(300, ']'); }}};

constexpr Damage Gone{"gone", [](const std::string&) { return std::string(); }};

/// A key list is made anew in the order in which its items were stored, so one that the server has mended comes last.
std::string Comparable(const std::string& record) {
    // Only lists are sorted, so "[3,1,2]" and "[1,2,3]" count as equal. Anything else is compared
    // to the letter, and the empty text of a missing record differs from every stored one.
    if (!record.starts_with('[')) return record;
    Json keys = Json::parse(record);
    std::sort(keys.begin(), keys.end());
    return keys.dump();
}

// The tests take a snapshot of the city, damage records in the store, kill the game and start it
// again. Then they compare what the player sees, what the server holds and what the device holds
// with the snapshot.
class DamagedSave : public GameTest {
protected:
    using Records = std::map<std::string, std::string>;

    /// A city in two worlds, of which the server has everything.
    DamagedSave() {
        frameSeconds = 0.1;
        Play("do gifts quiet ; do give 2 150 ; do recalculate-levels ; do have 101 70 5 500 ; do build 310");
        // The journey ends in Brannock, so that is the world the city is in when the tests damage
        // its records.
        for (const std::string world : {"ReraDed", "Brannock"})
            Play("wait 1 ; do travel " + world + " ; wait 1 ; wait loaded");
        Play("do tutorials all");  // the player has done them, but only their save can tell
        Restart();
        // Allowed only after the restart, so that setting up the sound city still has to pass
        // without this message.
        AllowError("cannot be read and is kept aside");
    }

    Records OnServer() {
        Records records;
        Server().Change([&](GameServer& server) {
            for (const auto& record : server.Players().Records(AuthentificationManager::ServerId()))
                records[record.Key] = record.Json;
        });
        // These would differ between two snapshots even without a loss. They may still be among
        // the damaged keys, but then it is Seen() that has to show that nothing is missing.
        for (const char* changing :
             {"SaveMark_User", "UnixTime_User", "UserManager_User", "TransactionVerificationManager_User",
              "DailyRewardManager_User", "ReturningPlayerRewardManager_User", "PushNotificationManager_User",
              "StatisticsUserSave_User"})
            records.erase(changing);
        return records;
    }
    std::string Seen() { return Play("get player ; get level ; get wallet ; get units ; get unit 310"); }

    /// Of managers that are there now and of all to come, with one building of each world for the others.
    static std::vector<std::string> Keys() {
        std::vector<std::string> keys;
        for (const std::string& key : Store::Get().Keys()) {
            // A record is a text that begins with a bracket. An empty text finds npos and is left
            // out, as is any key with a colon.
            const bool isRecord = SaveSystem::ReadText(key).find_first_of("{[") == 0 && key.find(':') == key.npos;
            // The underscore in "_1" matters: "_WorldUnit_1" passes, while "_WorldUnit_11" and
            // "_WorldUnit_21" do not. The list itself has no underscore behind "_WorldUnit" and is
            // kept.
            if (isRecord && (key.find("_WorldUnit_") == key.npos || key.ends_with("_1"))) keys.push_back(key);
        }
        return keys;
    }
    // Writes to the store directly, past the managers, and flushes before the kill so that the
    // next start finds the damage. An empty text deletes its key.
    void KillWith(const Records& records) {
        for (const auto& [key, text] : records)
            text.empty() ? Store::Get().Delete(key) : Store::Get().SetText(key, text);
        Store::Get().Flush();
        Kill();
    }
    // Expects that device and server agree when it is called. When it succeeds they agree again,
    // so calls can follow one another on the same city.
    void ExpectNoLoss(const std::vector<std::string>& keys, const Damage& damage) {
        SCOPED_TRACE(fmt::format("{}: {}", keys.size() == 1 ? keys.front() : "all", damage.name));
        const std::string seen = Seen();
        const Records kept = OnServer();
        Records damaged;
        // All damaged texts are made from the sound records before the first one is written.
        for (const std::string& key : keys) damaged[key] = damage.of(SaveSystem::ReadText(key));
        KillWith(damaged);
        // A failed assertion leaves just this function, so the calling test goes on with its next
        // damage.
        ASSERT_TRUE(Start());
        EXPECT_EQ(Seen(), seen);
        const Records there = OnServer();
        // The loop below finds what was lost or altered. The size also finds a record that the
        // server has gained, such as a default under a new key.
        EXPECT_EQ(there.size(), kept.size());
        for (const auto& [key, record] : kept) {
            EXPECT_EQ(Comparable(there.contains(key) ? there.at(key) : ""), Comparable(record))
                << key << " on the server";
            EXPECT_EQ(Comparable(SaveSystem::ReadText(key)), Comparable(record)) << key;
        }
        EXPECT_TRUE(UnreadableRecords::Wanted().empty());
    }
};

// All at once, to be quick. DAMAGE_EACH=1 in the environment also tries each record by itself.
TEST_F(DamagedSave, EveryRecordComesBackFromTheServer) {
    std::vector<std::string> keys = Keys();
    std::erase(keys, MarkOfCopy);  // without this mark and the player's id, the player has to choose
    for (const Damage& damage : Damages) {
        // Two restarts for each of the six damages make twelve. With DAMAGE_EACH every key adds
        // six more.
        ExpectNoLoss(keys, damage);
        ExpectNoLoss({MarkOfCopy}, damage);
        if (std::getenv("DAMAGE_EACH"))
            for (const std::string& key : keys) ExpectNoLoss({key}, damage);
    }
}

TEST_F(DamagedSave, TheDefaultIsNotSentHoweverOftenTheStartFails) {
    const std::string seen = Seen();
    AllowError("");
    // The device now has 71 of item 101, while the city that Seen() described has 70.
    Play("do have 101 71 ; wait 0.2");
    KillWith({{"UserManager_User", "x"}, {"StockManager_User", "x"}});
    // The damaged records are not written anew between the attempts. A default that any of the
    // three failed starts stored or sent would therefore show in the last comparison.
    for (const std::string trouble : {"offline user/state", "drop user/state", "offline world/state"}) {
        EXPECT_FALSE(Start([&] { Play("server " + trouble); })) << trouble;
        Quit();
    }
    ASSERT_TRUE(Start());
    // Item 101 survives because its count is not in the damaged StockManager_User. It is set back
    // from 71 to 70 to match the earlier snapshot.
    Play("do check-stock 101 71 ; do have 101 70");  // what could be read is the device's, which is newer
    EXPECT_EQ(Seen(), seen);
}

TEST_F(DamagedSave, WhatTheServerCannotMendCostsOnlyItself) {
    const int units = Get("units")["map"];
    // The server gets nothing to mend with: the unit's record is gone there, and the stock is
    // valid JSON of the wrong type.
    Server().Change([](GameServer& server) {
        server.Players().Delete(AuthentificationManager::ServerId(), Buildings + "_1");
        server.Players().Write(AuthentificationManager::ServerId(), "StockManager_User", R"({"StockMaterials":7})");
    });
    AllowError("Failed find const road");  // the first unit is the entry road
    KillWith({{Buildings + "_1", "x"}, {"StockManager_User", "x"}});
    ASSERT_TRUE(Start());
    // Building one 310 makes up for the lost unit 1, so the number of units on the map can be
    // compared with the one from before.
    Play("do have 5 33 ; do build 310");
    EXPECT_FALSE(UnitsManager::IsExistInWorldById(1)) << "its id stays taken";
    Restart();
    Play("do check-stock 5 33 101 70");
    EXPECT_EQ(Get("units")["map"], units);
    // The stock that the player has gathered since must also have replaced the unusable record on
    // the server.
    EXPECT_EQ(OnServer().at("StockManager_User"), SaveSystem::ReadText("StockManager_User"));
}

TEST_F(DamagedSave, NoBuildingIsLostWithItsEntryInTheListOrItsWholeRecord) {
    const Damage namesOneTwice{"an id twice", [](const std::string& list) {
                                   Json ids = Json::parse(list);
                                   // The list keeps its length, but one id is missing from it:
                                   // [1,2,3,4,5] becomes [1,2,3,4,1].
                                   ids[4] = ids[0];
                                   return ids.dump();
                               }};
    ExpectNoLoss({Buildings}, namesOneTwice);

    const std::string seen = Seen();
    // Deletes a record, or with damagedEnd moves its text to a longer key, as from "_6" to "_6x".
    // The parameter others is a copy, so adding to it leaves the caller's map alone.
    const auto lose = [&](const std::string& key, const char* damagedEnd, Records others = {}) {
        const std::string record = SaveSystem::ReadText(key);
        Store::Get().Delete(key);
        if (damagedEnd) others[key + damagedEnd] = record;
        KillWith(others);
        ASSERT_TRUE(Start());
        EXPECT_EQ(Seen(), seen);
        EXPECT_EQ(OnServer()[key], record);
    };
    KillWith({{Buildings + "_5", "x"}});
    ASSERT_TRUE(Start());
    lose(Buildings + "_5", nullptr);  // after it was damaged and came back
    AllowError("is no unit");
    lose(Buildings + "_6", "x");  // its key is damaged: now there is an item that the list does not name
    // Neither the list nor the item is left on the device to tell of unit 7.
    lose(Buildings + "_7", nullptr, {{Buildings, "x"}});
}

TEST_F(DamagedSave, AServerMayWriteEmptyMapsAsLists) {
    for (const std::string& key : Keys()) SaveSystem::WriteText(key, Replace(SaveSystem::ReadText(key), ":{}", ":[]"));
    // Checks the rewritten records without a restart. The comparison with an empty list, instead
    // of a call of empty(), prints the refused keys on failure.
    EntryPoint::CheckAllRecords();
    EXPECT_EQ(UnreadableRecords::Wanted(), std::vector<std::string>{});
}

TEST_F(DamagedSave, WhatIsGoneComesBackFromTheServer) {
    std::vector<std::string> ofManagers = Keys();
    const auto isListed = [](const std::string& key) {
        return key.find("_WorldUnit") != key.npos || key.find("_Quest") != key.npos;
    };
    // Units and quests are named in lists and have their own cases below. All other records are
    // deleted at once.
    std::erase_if(ofManagers, isListed);
    std::erase(ofManagers, MarkOfCopy);
    ExpectNoLoss(ofManagers, Gone);
    // The braces need one type for all items, hence c_str() beside the literals.
    for (const std::string key : {MarkOfCopy.c_str(), "SaveVersion", "QuestManager_User_Quest_10"})
        ExpectNoLoss({key}, Gone);
    ExpectNoLoss({Buildings, Buildings + "_1", Buildings + "_2"}, Gone);
    ExpectNoLoss({Buildings, "TutorialManager_User", "UserManager_User"}, Gone);
    // These are all the records that tell the player from a beginner.
    ExpectNoLoss({"SaveVersion", "TutorialManager_User", "UserManager_User"}, Gone);
    // Takes away everything of one world, or all quests, lists and items together.
    for (const std::string part : {"_ReraDed", "_Brannock", "_Quest"}) {
        std::vector<std::string> keys = Store::Get().Keys();
        std::erase_if(keys, [&](const std::string& key) { return key.find(part) == key.npos; });
        keys.push_back("WorldManager_User");  // which tells which worlds the player has seen
        ExpectNoLoss(keys, Gone);
    }
}

// A record that no manager names would be missed by nobody when it is gone.
TEST_F(DamagedSave, EveryStoredRecordBelongsToAManagerWhoNamesIt) {
    const std::vector<std::string> named = EntryPoint::RecordKeys();
    for (const std::string& key : Store::Get().Keys()) {
        // True if nothing but digits follows the last underscore, as in
        // "QuestManager_User_Quest_10". In "StockManager_User" the last character that is no digit
        // is the "r", so it is no item.
        const bool isItem = key.find_last_not_of("0123456789") == key.rfind('_');  // its list stands for it
        const bool isOfSave = SaveKeys::IsUser(key) || SaveKeys::IsOfAnyWorld(key);
        if (!isOfSave || isItem || SaveSystem::IsOfDevice(key) || key == MarkOfCopy) continue;
        EXPECT_EQ(std::ranges::count(named, key), 1) << key;
    }
    // The reverse direction: a named record of the user must exist. Records of worlds are exempt.
    for (const std::string& key : named)
        EXPECT_TRUE(!SaveKeys::IsUser(key) || SaveSystem::Has(key)) << key << " would be asked for at each start";
}

TEST_F(DamagedSave, ARecordThatIsDamagedOnBothSidesLocksNobodyOut) {
    const std::string seen = Seen();
    Server().Change([](GameServer& server) {
        server.Players().Write(AuthentificationManager::ServerId(), "LocaleManager_User", "x");
    });
    KillWith({{"LocaleManager_User", "x"}});
    ASSERT_TRUE(Start());
    EXPECT_EQ(Seen(), seen);
}

TEST_F(DamagedSave, AZoneWithoutAnOrderIsNoBuilding) {
    const std::string seen = Seen();
    // The record is well-formed and has the right id, so parsing alone does not give it away. It
    // has to be refused for its content and replaced by the server's unit 5.
    KillWith({{Buildings + "_5", R"({"X":10,"Y":10,"SId":426,"Id":5})"}});
    ASSERT_TRUE(Start());
    EXPECT_EQ(Seen(), seen);
    EXPECT_FALSE(UnitsCreator::CreateUnitBaseOnClone(UnitData(426), true)) << "as from a friend's save";
}

TEST_F(DamagedSave, AServerThatHasLostItsFileGetsTheCityAgain) {
    Records kept = OnServer();
    const std::string player = AuthentificationManager::ServerId();
    Play("pause 60");
    Quit();
    folder.Write("server/players.sqlite", std::string(5000, 'x'));
    ASSERT_TRUE(Start());
    EXPECT_TRUE(std::filesystem::exists(folder / "server/players.sqlite.damaged-1"));
    EXPECT_NE(AuthentificationManager::ServerId(), player) << "other phones may still hold the old file's ids";
    Records there = OnServer();
    // This record is left out of both snapshots, since the player has a new id by now.
    for (Records* records : {&kept, &there}) records->erase("AuthentificationManager_User");
    EXPECT_TRUE(there == kept);
}

// Plays a full disk by limiting the size of files for the whole process, so writes fail while
// reading goes on.
class FullDisk : public GameTest {
protected:
    // Lifts the limit even when an assertion has ended the test early, and before the base class
    // cleans up, as derived destructors run first.
    ~FullDisk() override { LimitFiles(RLIM_INFINITY); }
    static void LimitFiles(rlim_t bytes) {
        // By default this signal ends the process when a write passes the limit. Ignored, it
        // leaves the write to fail with an error that the game can handle.
        std::signal(SIGXFSZ, SIG_IGN);
        // Only the soft limit is lowered. With the hard one left unlimited, the process may raise
        // it again.
        const rlimit limit{bytes, RLIM_INFINITY};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    bool Blames(const std::string& window) { return Play("tree " + window).find("no room") != std::string::npos; }
};

TEST_F(FullDisk, ThePlayerIsToldAtOnceAndTheFrameIsWrittenWhenThereIsRoom) {
    AllowError("cannot be written");
    AllowError("disk I/O error");
    LimitFiles(0);
    Play("do have 101 70");
    // The result is kept and the limit lifted before anything is asserted, so that a failure is
    // reported with a writable disk.
    const bool isTold = Wait(ExceptionHandlerSystem::IsWindowOpen, 0.5);
    LimitFiles(RLIM_INFINITY);
    ASSERT_TRUE(isTold);
    EXPECT_TRUE(Blames("ExceptionsHandlerWindow"));
    Wait(1);
    EXPECT_FALSE(ExceptionHandlerSystem::IsWindowOpen()) << "they have made room, and play on";
    // Killed without a chance to save once more, so the 70 must come from the frame that was
    // written after room was made.
    Kill();
    ASSERT_TRUE(Start());
    EXPECT_EQ(StockManager::Data().Count(101), 70);
}

TEST_F(FullDisk, ADownloadThatCannotBeStoredDoesNotBlameTheConnection) {
    AllowError("");
    const auto downloads = Installation() / "bundles/unfinished";
    // Without its folder an unfinished download cannot be written, although the connection works.
    std::filesystem::remove_all(downloads);
    Play("wait 1 ; do travel ReraDed ; wait 5");
    EXPECT_TRUE(Blames("BundleReloadWindow"));
    std::filesystem::create_directories(downloads);
    Play("tap BundleReloadWindow/main ; wait loaded");
}

}  // namespace
