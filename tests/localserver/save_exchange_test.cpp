/*
 * Plays phones against a GameServer in the same process and checks whose copy of a city survives
 * lost answers, copied saves and damaged files. A Phone holds its records as JSON; the fixture's
 * helpers send them and put the answers back into it, so each request builds on what was taken
 * before. A start goes in two halves, first the user's records and then the worlds. Verdict "5 6"
 * means that the phone's copy was taken; after 0, 1 or 2 the phone goes on with the records that
 * the server sent. Error 4 is a refused write.
 */
#include "localserver/save_exchange.h"

#include <gtest/gtest.h>
#include <sqlite3.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/assets/data_file.h"
#include "engine/core/clock.h"
#include "localserver/game_server.h"
#include "support/temporary_folder.h"

namespace {

/// A device as the server sees it: the records that it holds, and what it was told last.
struct Phone {
    std::string id;
    Json user = Json::object(), worlds = Json::object();

    // Worked out anew for each request, so a phone that has taken the records of another city
    // speaks for that city from then on. Without an identity, or before a ServerId is given, it is
    // "0".
    std::string Player() const { return user.contains(Identity) ? user[Identity].value("ServerId", "0") : "0"; }
    static constexpr const char* Identity = "AuthentificationManager_User";
};

class SaveExchangeTest : public testing::Test {
protected:
    Json Ask(const Phone& phone, const char* ctr, const char* act, const Json& data) {
        return Json::parse(server->Answer({phone.Player(), ctr, act, data.dump()}));
    }
    /// The first exchange of a start; answers the verdicts: "5 6". What the server gives is taken.
    std::string Start(Phone& phone, bool isAnswerLost = false, bool isLastAnswerLost = false) {
        Json& identity = phone.user[Phone::Identity];
        // Written at each start, since a copied save still names the device that it came from.
        // ActiveUserIdentifier is only filled in when missing, so a phone set up from a backup
        // keeps the older one.
        identity["DeviceProfileId"] = phone.id;
        if (!identity.contains("ActiveUserIdentifier")) identity["ActiveUserIdentifier"] = phone.id;
        const Json answer = Ask(phone, "user", "state", phone.user)["data"];
        const int state = answer["state"];
        // The server has already acted on the request here; only the phone does not learn of it.
        // The tests of lost answers rest on this order.
        if (isAnswerLost) return "lost";
        if (state == 5) {
            // These records are laid over the phone's own by key, so those not named stay. The
            // worlds are sent only afterwards, under the id that the merged identity holds by
            // then.
            for (const auto& [key, record] : answer["userData"].items()) phone.user[key] = record;
            const Json last = Ask(phone, "world", "state", phone.worlds)["data"];
            if (isLastAnswerLost) return "5 lost";
            for (const auto& [key, record] : last["userData"].items()) phone.user[key] = record;
            for (const auto& [key, record] : last["worldData"].items()) phone.worlds[key] = record;
            return "5 " + last["state"].dump();
        }
        // With another verdict both halves are replaced, and records that only the phone had are
        // gone. An array counts as no worlds, because it could not be indexed by record name
        // later.
        phone.user = answer["userData"];
        phone.worlds = answer["worldData"].is_array() ? Json::object() : answer["worldData"];
        return std::to_string(state);
    }
    /// Sells and builds for a minute, and tells the server; answers its error.
    int Play(Phone& phone, int coins, bool isWhole = false) {
        // The same number goes into both halves, so a test can look at either on the server. Both
        // records are replaced whole, and the phone keeps them even if the server then refuses the
        // write.
        phone.user["StockManager_User"] = phone.worlds["UnitsManager_Brannock"] = {{"coins", coins}};
        Json& account = phone.user["UserManager_User"];
        account["Profile"]["Common"]["DeviceId"] = phone.id;
        Json& seconds = account["Profile"]["Statistics"]["TimeInGame"];
        seconds = 60 + (seconds.is_null() ? 0 : seconds.get<int>());
        // Only these two records of the user go out without isWhole, so a change to another one,
        // such as ReceivedGifts_User, needs a whole save or a start. The worlds are sent in full
        // either way.
        const Json changed = {{"StockManager_User", phone.user["StockManager_User"]}, {"UserManager_User", account}};
        const Json sent = isWhole ? phone.user : changed;
        const Json change = {{"UserSave", sent}, {"WorldSave", phone.worlds}};
        return Ask(phone, "user", "sync", {{"change", change}, {"delete", Json::object()}})["error"];
    }
    /// Signs in with a game service; answers the server's data.
    Json Login(Phone& phone, const char* account, bool isNeedWipe = false) {
        // Written before the answer is known, so the account stays in the phone even when the
        // player does not take the city that is offered.
        phone.user[Phone::Identity]["GsProfileId"] = account;
        return Ask(
            phone, "user", "login",
            {{"social", "Gs"}, {"isNeedWipe", isNeedWipe}, {Phone::Identity, phone.user[Phone::Identity]}})["data"];
    }
    /// Goes on with the city that a login has brought.
    void Take(Phone& phone, const Json& found) {
        // The wipe has to name the city being left, but by then the phone speaks for the new one,
        // hence the copy. The found records may name another device, so this phone's id is put
        // back.
        const Phone left = phone;
        phone.user = found["userData"];
        phone.worlds = found["worldData"].is_array() ? Json::object() : found["worldData"];
        phone.user[Phone::Identity]["DeviceProfileId"] = phone.id;
        Ask(left, "user", "wipe", "");
    }
    // Reads the storage directly, for the city that the phone believes to be its own. A missing
    // record gives -1, an amount that no test plays with.
    int OnServer(const Phone& phone, const char* key = "UnitsManager_Brannock") {
        for (const auto& record : server->Players().Records(phone.Player()))
            if (record.Key == key) return Json::parse(record.Json)["coins"];
        return -1;
    }

    const TemporaryFolder folder;
    const std::filesystem::path file = folder / "players.sqlite";
    // Optional, so that a test can close the server or open it on another file; emplace destroys
    // the old one before it makes the new. Declared after the folder, it is also destroyed before
    // it.
    std::optional<GameServer> server{file};
    Phone first{"first"}, second{"second"};
};

TEST_F(SaveExchangeTest, ANewPlayerGetsAnIdOnceAndAWholeSaveReplacesTheOldOne) {
    EXPECT_EQ(Start(first, true), "lost");
    EXPECT_EQ(Start(first), "0");
    const std::string player = first.Player();
    EXPECT_EQ(player, "1000000");
    EXPECT_EQ(Start(first), "0") << "there is no save yet";
    EXPECT_EQ(first.Player(), player);
    EXPECT_EQ(Play(first, 10, true), 0);

    first.worlds = {{"UnitsManager_Brannock", {{"coins", 15}}}};
    first.worlds["ShopManager_ReraDed"] = 1;
    EXPECT_EQ(Start(first), "5 6");
    EXPECT_EQ(OnServer(first), 15);
    // The player's part alone changes nothing: the game may die before the worlds come.
    first.user["StockManager_User"] = {{"coins", 99}};
    Ask(first, "user", "state", first.user);
    EXPECT_EQ(OnServer(first, "StockManager_User"), 10);
}

TEST_F(SaveExchangeTest, TheDeviceThatWritesGoesOnAndOthersGetItsSave) {
    Start(first);
    Play(first, 10, true);
    Phone reinstalled{"first"};
    EXPECT_EQ(Start(reinstalled), "1");
    EXPECT_EQ(reinstalled.worlds, first.worlds);

    // The second one signs in with the account of the first.
    first.user[Phone::Identity]["FbProfileId"] = "77";
    const auto login = [&](Phone& phone, bool isNeedWipe) {
        const Json data = {
            {"social", "Fb"}, {"isNeedWipe", isNeedWipe}, {Phone::Identity, phone.user[Phone::Identity]}};
        return Ask(phone, "user", "login", data)["data"];
    };
    EXPECT_EQ(login(first, false)["state"], 8);
    Start(second);
    Play(second, 1, true);
    second.user[Phone::Identity]["FbProfileId"] = "77";
    const Json offer = login(second, false);
    EXPECT_EQ(offer["state"], 7);
    EXPECT_EQ(Play(first, 11), 0) << "nobody has taken it yet";
    EXPECT_EQ(login(second, false)["worldData"], first.worlds);

    // The right to write moves with the first accepted write, not with the offer: the first phone
    // could still write 11 after it, but once the second has written 20, its 12 is refused.
    const Json save = login(second, false);
    second.user = save["userData"], second.worlds = save["worldData"];
    EXPECT_EQ(second.Player(), first.Player());
    EXPECT_EQ(Play(second, 20, true), 0);
    EXPECT_EQ(Play(first, 12), 4) << "it holds an old copy";
    EXPECT_EQ(Start(first, true), "lost");
    EXPECT_EQ(Play(first, 12, true), 4);
    EXPECT_EQ(Start(first), "2");
    EXPECT_EQ(first.worlds, second.worlds);
    // Handing out a copy takes nothing from the second phone, which writes 21. The first one's
    // copy is old again, so it needs another start before its 30 is accepted, and then the second
    // is the one that is behind.
    EXPECT_EQ(Play(second, 21), 0);
    EXPECT_EQ(Start(first), "2");
    EXPECT_EQ(Play(first, 30, true), 0);
    EXPECT_EQ(Start(second), "2");
    EXPECT_EQ(OnServer(second), 30);
}

TEST_F(SaveExchangeTest, ACityOutlivesTheSharedDeviceThatLeavesItAndAccountsKeepTheirOwn) {
    Phone& anna = first;
    Phone tablet{"tablet"}, ben{"ben"};
    for (Phone* phone : {&anna, &tablet, &ben}) Start(*phone), Play(*phone, 10, true);
    const std::string hers = anna.Player(), his = ben.Player(), ofTablet = tablet.Player();
    EXPECT_EQ(Login(anna, "anna")["state"], 8);
    EXPECT_EQ(Login(ben, "ben")["state"], 8);
    Take(tablet, Login(tablet, "anna"));
    EXPECT_FALSE(server->Players().Exists(ofTablet)) << "nothing else leads there";
    EXPECT_EQ(Play(tablet, 20, true), 0);

    // From here the tablet carries Ben's account but still plays in Anna's city, so the 25 coins
    // are hers. Only Take moves it to his.
    const Json found = Login(tablet, "ben");
    EXPECT_EQ(Play(tablet, 25, true), 0) << "he has not answered yet";
    Take(tablet, found);
    EXPECT_EQ(tablet.Player(), his);
    EXPECT_EQ(Play(tablet, 30, true), 0);
    EXPECT_EQ(Login(tablet, "anna")["userData"][Phone::Identity]["ServerId"], hers);
    EXPECT_EQ(Start(anna), "2");
    EXPECT_EQ(anna.Player(), hers);
    EXPECT_EQ(OnServer(anna), 25);
    // The tablet sent the 25 coins with Ben's account in the identity record. Anna's phone must
    // get her own account back all the same.
    EXPECT_EQ(anna.user[Phone::Identity]["GsProfileId"], "anna");

    // Cleo has no city yet, and must not get Anna's.
    const Json offer = Login(anna, "cleo");
    EXPECT_EQ(offer["state"], 7);
    const std::string newcomer = offer["userData"][Phone::Identity]["ServerId"];
    EXPECT_NE(newcomer, hers);
    // Asking again while the offer is open has to name the same new city. With isNeedWipe the
    // account is tied to the city being played instead, as the lookup below shows.
    EXPECT_EQ(Login(anna, "cleo")["userData"][Phone::Identity]["ServerId"], newcomer) << "she has put it off";
    EXPECT_EQ(Login(anna, "cleo", true)["state"], 8) << "unless she says so";
    EXPECT_EQ(*server->Players().FindByIdentity("Gs cleo"), hers);

    // Ben's account goes on with another city, but his phone still has this one.
    EXPECT_EQ(Login(anna, "ben", true)["state"], 8);
    // An account and a device lead to a city separately. Ben's account now leads to Anna's, while
    // his phone still finds the one where the tablet left 30 coins, and may write there.
    EXPECT_EQ(Start(ben), "2");
    EXPECT_EQ(Play(ben, 40, true), 0);
    EXPECT_EQ(Login(ben, "ben")["userData"][Phone::Identity]["ServerId"], hers) << "he is told";
}

TEST_F(SaveExchangeTest, WhoLeavesACityTakesNoOtherDeviceAlong) {
    Phone& phone = first;
    Phone tablet{"tablet"}, ben{"ben"};
    for (Phone* device : {&phone, &ben}) Start(*device), Play(*device, 10, true);
    Login(ben, "ben");
    tablet.user = phone.user, tablet.worlds = phone.worlds;  // set up from its backup
    Start(tablet);
    Play(tablet, 20, true);
    const Phone left = phone;
    Take(phone, Login(phone, "ben"));
    EXPECT_EQ(Play(phone, 11, true), 0);
    Ask(left, "user", "wipe", "");  // the phone has slept, and never heard the answer
    // Nothing but the device's id is left on this tablet, so its link to the old city must have
    // outlived both wipes of the phone for the 20 coins to be found.
    Phone reinstalled{"tablet"};
    EXPECT_EQ(Start(reinstalled), "1");
    EXPECT_EQ(OnServer(reinstalled), 20);
}

TEST_F(SaveExchangeTest, ANewInstallationNeverReplacesTheSave) {
    const auto oldId = [&] { return Json::parse(server->Answer({first.id, "user", "migrateId", ""}))["data"]["x"]; };
    const std::string player = server->Players().Create();  // from before the server gave out ids
    server->Players().Link(first.id, player);
    server->Players().Write(player, "UnitsManager_Brannock", R"({"coins":10})");
    EXPECT_EQ(oldId(), player);
    // Both installations know the right player's id; one has no city, the other the 0 coins of a
    // new game. Neither may replace the stored 10, and after a start migrateId no longer names the
    // player.
    for (const bool hasCity : {false, true}) {
        Phone reinstalled{first.id, {{Phone::Identity, {{"ServerId", player}}}}};
        if (hasCity) reinstalled.user["StockManager_User"] = {{"coins", 0}};
        EXPECT_EQ(Start(reinstalled), "1");
        EXPECT_EQ(OnServer(reinstalled), 10);
        EXPECT_EQ(oldId(), "0");
    }
}

TEST_F(SaveExchangeTest, ACityThatTheServerDoesNotKnowStays) {
    first.user = {{Phone::Identity, {{"ServerId", "500"}}}, {"StockManager_User", {{"coins", 7}}}};
    first.worlds["UnitsManager_Brannock"] = {{"coins", 7}};
    EXPECT_EQ(Start(first), "5 6");
    EXPECT_EQ(OnServer(first), 7);
    EXPECT_EQ(Start(first), "5 6");
}

TEST_F(SaveExchangeTest, AfterTheServersFileIsLostOrPutBackNobodyGetsTheCityOfAnother) {
    Phone earlier{"earlier"};
    Start(earlier);
    // Closed before it is copied, because an open SQLite database may keep its latest writes in a
    // separate -wal file, which the copy would miss.
    server.reset();
    std::filesystem::copy(file, folder / "backup.sqlite");
    server.emplace(file);
    Start(first);
    Play(first, 10, true);
    for (const char* other : {"new.sqlite", "backup.sqlite"}) {
        server.emplace(folder / other).Time = Clock::SteppedStart + 3600;
        // The new phone comes first, so an id given out a second time would make two phones claim
        // one city when the other returns. That one is a copy of first, so each round begins with
        // the same 10 coins.
        second = Phone{"second"};
        EXPECT_EQ(Start(second), "0");
        EXPECT_EQ(Play(second, 20, true), 0);
        Phone returning = first;
        EXPECT_EQ(Start(returning), "5 6");
        EXPECT_EQ(OnServer(returning), 10);
        EXPECT_EQ(OnServer(second), 20) << other;
    }
}

TEST_F(SaveExchangeTest, ACityFromAnotherServerTakesNobodysPlaceThoughIdAndMarkAreTheSame) {
    Start(first);
    Play(first, 10, true);
    server.emplace(folder / "other.sqlite");
    Start(second);
    Play(second, 20, true);
    server.emplace(file);
    EXPECT_EQ(second.Player(), first.Player());
    EXPECT_EQ(second.user["SaveMark_User"], first.user["SaveMark_User"]);
    EXPECT_EQ(Play(second, 21, true), 4) << "they play on while the server is another one";
    second.user[Phone::Identity]["FbProfileId"] = "77";
    Ask(second, "user", "login",
        {{"social", "Fb"}, {"isNeedWipe", true}, {Phone::Identity, second.user[Phone::Identity]}});
    EXPECT_FALSE(server->Players().FindByIdentity("Fb 77")) << "their account would lead to the other's city";
    // Play left the 21 coins in the phone although they were refused, so this start brings them.
    // They land in a city with an id of its own, and the 10 of the first phone stay.
    EXPECT_EQ(Start(second), "5 6");
    EXPECT_EQ(OnServer(first), 10);
    EXPECT_EQ(OnServer(second), 21);
    EXPECT_NE(second.Player(), first.Player());
}

TEST_F(SaveExchangeTest, AServerThatWasTakenBackToABackupGetsTheNewerCity) {
    Start(first);
    Play(first, 10, true);
    // It does not know any more that it has given this phone another copy since, with which its owner has played on.
    first.user["SaveMark_User"]["Id"] = "2";
    first.worlds["UnitsManager_Brannock"]["coins"] = 20;
    EXPECT_EQ(Start(first), "5 6");
    EXPECT_EQ(OnServer(first), 20);
    EXPECT_EQ(Play(first, 30), 0);

    first.user["SaveMark_User"]["Id"] = "9223372036854775807";  // made up: no mark could follow it
    EXPECT_EQ(Start(first), "2");
    EXPECT_EQ(Play(first, 40), 0);
}

TEST_F(SaveExchangeTest, APhoneThatWasTakenBackToABackupGetsTheNewerCity) {
    Start(first);
    Play(first, 10, true);
    // This copy holds 10 coins and 60 seconds of play, while the server goes on to 20 and 180. It
    // is put back twice, since even a refused Play changes the phone.
    const Phone backup = first;
    for (const int coins : {15, 20}) Play(first, coins);
    first = backup;
    EXPECT_EQ(Play(first, 11, true), 4) << "the network was gone when it started";
    first = backup;
    EXPECT_EQ(Start(first), "2");
    EXPECT_EQ(OnServer(first), 20);
    EXPECT_EQ(first.worlds["UnitsManager_Brannock"]["coins"], 20);
}

TEST_F(SaveExchangeTest, APhoneThatWasSetUpFromAnothersBackupHasACopyOfItsOwn) {
    Start(first);
    Play(first, 10, true);
    second.user = first.user, second.worlds = first.worlds;
    EXPECT_EQ(Start(second), "5 6");
    EXPECT_EQ(Play(second, 20), 0);
    EXPECT_EQ(Play(first, 11), 4) << "one of them goes on, not both";
    EXPECT_EQ(Start(first), "2");
    EXPECT_EQ(OnServer(first), 20);
}

TEST_F(SaveExchangeTest, APresentComesOnceIntoTheCityThatWinsWhateverIsLostOnTheWay) {
    // Gives, in this order, material 5 in the user's stock, material 3 in that of ReraDed, the
    // units in Brannock's stock and the pushed gifts. Whatever is missing counts as 0.
    const auto has = [](const Phone& phone) {
        const Json none = Json::object();
        return std::vector<int>{
            phone.user.value("StockManager_User", none).value("/StockMaterials/5"_json_pointer, 0),
            phone.worlds.value("StockManager_ReraDed", none).value("/StockMaterials/3"_json_pointer, 0),
            int(phone.worlds.value("UnitsManager_Brannock", none).value("StockUnit", none).size()),
            int(phone.user.value("PushNotificationManager_User", none).value("pushedGifts", Json::array()).size())};
    };
    // The 1100 are 600 of the player's own, set below, and 500 presented; paid twice, they would
    // be 1600.
    const std::vector<int> all{10, 1100, 2, 1};
    Start(first);
    Play(first, 10, true);
    server->Saves.Presents = {
        {"StockManager_User", 5, 10}, {"StockManager_ReraDed", 3, 500}, {"UnitsManager_Brannock", 605, 2}};
    server->Pushes().SendGift(first.Player(), 5, 7);
    const auto learn = [&](bool isComplete) {
        first.user["TutorialManager_User"] = {{"Collection", {{"NPINJEJPAGI", {{"isTutorialCompleted", isComplete}}}}}};
    };
    learn(false);
    Start(first);
    EXPECT_EQ(has(first), (std::vector{0, 0, 0, 1})) << "their next start would take them back";
    learn(true);
    // Set in place, because Play would replace both records whole and drop the presents lying in
    // them.
    first.user["StockManager_User"]["coins"] = first.worlds["UnitsManager_Brannock"]["coins"] = 15;
    Start(first);
    EXPECT_EQ(has(first), (std::vector{10, 0, 2, 1})) << "a world that has a stock would get no starting goods";
    // With a stock in ReraDed the 500 held back so far may come. One start breaks off after each
    // half, and the server is opened anew; the third start must still bring 600 to 1100 just once.
    first.worlds["StockManager_ReraDed"]["StockMaterials"]["3"] = 600;
    EXPECT_EQ(Start(first, true), "lost");
    EXPECT_EQ(Start(first, false, true), "5 lost");
    server.emplace(file);
    EXPECT_EQ(Start(first), "5 6");
    EXPECT_EQ(has(first), all);
    EXPECT_EQ(first.worlds["UnitsManager_Brannock"]["coins"], 15) << "what the server had not heard yet";
    EXPECT_EQ(Start(first), "5 6");
    EXPECT_EQ(has(first), all);

    // The list is first missing, then an object instead of an array. Each time it is filled again
    // with four entries, for three presents and one gift, and nothing is paid twice.
    for (const Json& damaged : {Json(), Json::object()}) {
        first.user["ReceivedGifts_User"] = damaged;
        if (damaged.is_null()) first.user.erase("ReceivedGifts_User");
        EXPECT_EQ(Start(first), "5 6");
        EXPECT_EQ(first.user["ReceivedGifts_User"].size(), 4u);
        EXPECT_EQ(has(first), all);
    }

    // A push was quicker, but that phone dies with it, and a tablet plays on.
    second.user = first.user, second.worlds = first.worlds;
    server->Pushes().SendGift(first.Player(), 5, 8);
    const std::string gift = server->Players().Gifts(first.Player()).at(0).Id;
    first.user["ReceivedGifts_User"].push_back(gift);
    EXPECT_EQ(Start(second), "5 6");
    EXPECT_EQ(has(second).back(), 2);
    EXPECT_EQ(Play(second, 20, true), 0);
    EXPECT_EQ(Start(first), "2");
    // Only the gifts are compared, since Play has replaced two of the records that held the other
    // presents.
    EXPECT_EQ(has(first).back(), 2);
}

TEST_F(SaveExchangeTest, APromoCodePaysUntilTheSaveNamesIt) {
    server->PromoCodes = {{1, "TIMBER", {{101, 200}}}};
    Start(first);
    Play(first, 10, true);
    // The code pays again until the save lists it, so a lost answer costs the player nothing. The
    // entry ends in the code's number, here 1.
    const auto pays = [&] { return Ask(first, "blink", "take", {{"Blink", "TIMBER"}})["data"]["State"] == true; };
    EXPECT_TRUE(pays());
    EXPECT_TRUE(pays());
    first.user["ReceivedGifts_User"] = {"promo-1"};
    Play(first, 11, true);
    EXPECT_FALSE(pays());
}

TEST_F(SaveExchangeTest, APushedGiftThatIsTakenReachesNoOtherDevice) {
    Start(first);
    first.user[Phone::Identity]["FirebaseIds"] = {"phone", "tablet"};
    Play(first, 10, true);
    server->Pushes().SendGift(first.Player(), 5, 10);
    const std::string gift = server->Players().Gifts(first.Player()).at(0).Id;
    // Handing a gift to one device does not take it from the other; only a save that lists it
    // does. No save names the second gift below, so both devices get that one.
    EXPECT_NE(server->Pushes().Take("phone"), "[]");
    first.user["ReceivedGifts_User"] = {gift};
    Play(first, 11, true);
    EXPECT_EQ(server->Pushes().Take("tablet"), "[]");

    server->Pushes().SendGift(first.Player(), 5, 10);
    EXPECT_NE(server->Pushes().Take("tablet"), "[]");
    EXPECT_NE(server->Pushes().Take("phone"), "[]") << "the tablet may never have opened it";
}

TEST_F(SaveExchangeTest, NobodyWritesBetweenTheHalvesOfASave) {
    Start(first);
    Play(first, 10, true);
    second.user = first.user;
    EXPECT_EQ(Start(second), "5 6");
    EXPECT_EQ(Start(first), "2");
    // The second phone stops between its halves while the first writes 20. Its worlds belong to an
    // older state by then, and taking them would put half of one save beside half of another.
    Ask(second, "user", "state", second.user);
    EXPECT_EQ(Play(first, 20, true), 0);
    EXPECT_EQ(Ask(second, "world", "state", second.worlds)["error"], 4);
    EXPECT_EQ(OnServer(first), 20);
}

TEST_F(SaveExchangeTest, TwoPhonesThatStartAtOnceDoNotMixTheirCities) {
    Start(first);
    Play(first, 10, true);
    second.user = first.user, second.worlds = first.worlds;  // set up from its backup
    first.user["StockManager_User"]["coins"] = first.worlds["UnitsManager_Brannock"]["coins"] = 11;
    second.user["StockManager_User"]["coins"] = second.worlds["UnitsManager_Brannock"]["coins"] = 12;
    second.user[Phone::Identity]["DeviceProfileId"] = second.id;
    Ask(first, "user", "state", first.user);
    // The first phone's worlds are still awaited, so the other's half is turned away. Otherwise
    // the server could end up with 12 coins in the user's records and 11 in the world's.
    EXPECT_EQ(Ask(second, "user", "state", second.user)["error"], 4);
    EXPECT_EQ(Ask(first, "world", "state", first.worlds)["error"], 0);
    EXPECT_EQ(OnServer(first), 11);
    EXPECT_EQ(OnServer(first, "StockManager_User"), 11);
    EXPECT_EQ(Play(first, 13), 0);
    EXPECT_EQ(Start(second), "2");
}

TEST_F(SaveExchangeTest, WhateverIsDamagedInTheFileLocksNobodyOut) {
    const std::string Key = "StockManager_User";
    // The SQL in change is run on the closed database, isIndexDamaged asks for a byte of the file
    // to be overwritten, and keepsId tells whether the city must come back under its old id.
    const struct {
        const char* what;
        const char* change;
        bool isIndexDamaged, keepsId;
    } cases[] = {
        {"the counters", "UPDATE sqlite_sequence SET seq = 0", false, true},
        {"an index", "", true, true},
        {"the file of another version", "ALTER TABLE records RENAME COLUMN json TO text", false, false},
    };
    for (const auto& damage : cases) {
        SCOPED_TRACE(damage.what);
        server.reset();
        // The companions -wal and -shm have to go along with the database, or SQLite could find a
        // leftover journal beside the new file.
        for (const char* part : {"", "-wal", "-shm"}) std::filesystem::remove(file.string() + part);
        server.emplace(file);
        first = Phone{"first"}, second = Phone{"second"};
        Start(first);
        Play(first, 10, true);
        const std::string player = first.Player();
        server.reset();
        sqlite3* database = nullptr;
        ASSERT_EQ(sqlite3_open(file.c_str(), &database), SQLITE_OK);
        EXPECT_EQ(sqlite3_exec(database, damage.change, nullptr, nullptr, nullptr), SQLITE_OK);
        sqlite3_close(database);
        if (damage.isIndexDamaged) {
            // The key stands in the table right before its JSON, and again in the index.
            // Exchanging a single byte keeps the length, so everything else in the file stays in
            // its place.
            std::string bytes = *DataFile::Read(file);
            std::size_t place = bytes.find(Key);
            while (bytes.at(place + Key.size()) == '{') place = bytes.find(Key, place + 1);  // that is the table
            bytes[place + Key.size()] = 'x';  // where the index tells the row
            std::ofstream(file, std::ios::binary) << bytes;
        }
        server.emplace(file).Time = Clock::SteppedStart + 3600;
        // The phone's own copy mends each kind of damage: it is taken in with its 10 coins, and a
        // new player can still be added beside it.
        EXPECT_EQ(Start(first), "5 6");
        EXPECT_EQ(first.Player() == player, damage.keepsId);
        EXPECT_EQ(Start(second), "0");
        EXPECT_EQ(OnServer(first), 10);
        EXPECT_EQ(Play(first, 11), 0);
    }
}

}  // namespace
