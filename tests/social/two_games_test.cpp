/*
 * Runs a local server and several games as separate processes and checks what the players see of
 * each other: friendship, pushes, visits, invitation links and a city shared by two phones. A
 * Process is a child with pipes on its input and output; Phone adds the exchange of steps and JSON
 * answers. Each question gets one line back, so a test goes on only when the game has done its
 * steps. TwoGamesTest starts the server before the test and stops it afterwards, when the games
 * are gone.
 */
#include <fcntl.h>
#include <fmt/format.h>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <nlohmann/json.hpp>

#include "engine/core/json.h"
#include "support/temporary_folder.h"

/// Real processes: a `local_server`, and games that are driven step by step while the others run.
namespace {

/// A program from the folder of this one, with which the test exchanges lines. Its complaints go to the test's.
class Process {
public:
    explicit Process(std::vector<std::string> words) {
        // The program is looked for beside this one, wherever the test was started from.
        words[0] = std::filesystem::read_symlink("/proc/self/exe").parent_path() / words[0];
        std::vector<char*> arguments;
        for (std::string& word : words) arguments.push_back(word.data());
        arguments.push_back(nullptr);
        int in[2], out[2];
        // The flag keeps these ends out of programs started later. A second child holding the
        // writing end would keep the first from seeing the end of its input.
        if (pipe2(in, O_CLOEXEC) != 0 || pipe2(out, O_CLOEXEC) != 0) throw std::runtime_error("no pipes");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        posix_spawn_file_actions_adddup2(&actions, in[0], STDIN_FILENO);
        posix_spawn_file_actions_adddup2(&actions, out[1], STDOUT_FILENO);
        const int error = posix_spawn(&_id, arguments[0], &actions, nullptr, arguments.data(), environ);
        posix_spawn_file_actions_destroy(&actions);
        // The child has its own copies. Were this side to keep out[1], Hear would wait forever on
        // a program that has ended.
        close(in[0]);
        close(out[1]);
        _in = fdopen(in[1], "w");
        _out = fdopen(out[0], "r");
        if (error != 0) throw std::runtime_error(words[0] + " does not start");
    }
    Process(const Process&) = delete;
    ~Process() {
        // Closing the input comes first, for its end is what ends a game; waiting before that
        // would not return. The output stays open until the program is done, so that it can still
        // write.
        std::fclose(_in);
        int status = 0;
        waitpid(_id, &status, 0);
        std::fclose(_out);
        EXPECT_EQ(status, 0);
    }

    // Only sends the signal. The destructor waits, and it expects status 0, so the program has to
    // catch the signal and exit by itself.
    void Stop() const { kill(_id, SIGTERM); }
    void Say(const std::string& line) const {
        std::fprintf(_in, "%s\n", line.c_str());
        // A pipe is buffered in blocks, so without this the line could stay here while Hear waits
        // for its answer.
        std::fflush(_in);
    }
    std::string Hear() const {
        std::string line;
        for (int letter; (letter = std::fgetc(_out)) != '\n'; line += char(letter))
            if (letter == EOF) throw std::runtime_error("the program has ended");
        return line;
    }

private:
    pid_t _id = 0;
    std::FILE *_in = nullptr, *_out = nullptr;
};

class Phone : Process {
public:
    // Play returns only after an answer, so a Phone that exists has finished loading.
    explicit Phone(std::vector<std::string> words) : Process(std::move(words)) { Play("wait loaded ; do gifts quiet"); }
    Json Get(const std::string& question) const {
        Say("get " + question);
        return ParseJson(Hear());
    }
    /// Answers `get friends` a moment after the steps.
    Json Play(const std::string& steps) const {
        Say(steps + " ; wait 0.2");
        return Get("friends");
    }
    /// Has the server get this player's city.
    void Sync() const { Play("pause 1 ; wait 0.5"); }
};

class TwoGamesTest : public testing::Test {
protected:
    // Writing to a program that has ended then fails instead of killing the test.
    TwoGamesTest() { std::signal(SIGPIPE, SIG_IGN); }
    ~TwoGamesTest() override { server.Stop(); }

    std::unique_ptr<Phone> Start(const std::string& name, std::vector<std::string> more = {}) const {
        // The name is both device and data folder, so a second start under the same name goes on
        // with the same player.
        more.insert(more.begin(), {"game", "--content", "build/content", "--drive", "-", "--server", url, "--device",
                                   name, "--data", folder / name});
        return std::make_unique<Phone>(std::move(more));
    }
    static Json Ids(std::vector<std::string> ids) { return ids; }

    const TemporaryFolder folder;
    // Port 0 lets the system choose a free one, so the first line that the server prints gives the
    // address. The order of the members matters: the folder is made before the server and removed
    // after it has ended.
    const Process server{
        {"local_server", "--port", "0", "--content", "build/content", "--clock", "games", "--data", folder / "server"}};
    const std::string url = server.Hear();
    // The server numbers players as they come, so Anna's game has to be started first.
    const std::string annaId = "1000000", benId = "1000001";
};

TEST_F(TwoGamesTest, AnnaAndBenBecomeFriendsAndPart) {
    const std::string open =
        "do give 2 1000 ; do recalculate-levels ; do element FriendButton on ; wait 1 ; "
        "tap friendsButton ; wait 1 ; ";
    const auto search = [](const std::string& key) {
        return "tap allTab ; tap searchTab ; tap key ; type " + key + " ; enter";
    };
    const std::string pull = "drag 800 250 800 600 0.3 ; wait shown spinner ; wait gone spinner";
    auto anna = Start("anna"), ben = Start("ben");
    ben->Play("do rename Ben ; " + open + "tap requestsTab");
    ben->Sync();
    EXPECT_EQ(anna->Play(open + search(benId))["found"], Ids({benId}));
    EXPECT_EQ(anna->Play(search("bEN"))["found"], Ids({benId}));

    EXPECT_EQ(anna->Play("tap send ; wait shown asked")["sent"], Ids({benId}));
    EXPECT_EQ(ben->Play(pull + " ; expect requestsTab/badge 1")["received"], Ids({annaId}));
    ben->Play("tap decline ; wait shown empty");
    EXPECT_EQ(anna->Play("tap friendsTab")["sent"], Ids({}));

    anna->Play(search("Ben") + " ; tap send");
    // A request that is a day old no longer counts as sent.
    EXPECT_EQ(anna->Play("pause 86400 ; wait 2")["sent"], Ids({})) << "she may ask again";
    anna->Play(search("Ben") + " ; tap send");
    anna->Sync();
    EXPECT_EQ(ben->Play(pull + " ; tap accept")["friends"], Ids({"1", annaId}));
    // The old game has to end before the new one opens the same folder; assigning at once would
    // start the second first.
    anna.reset();
    anna = Start("anna");
    EXPECT_EQ(anna->Play("wait shown player" + benId + "/glow")["friends"], Ids({"1", benId}));
    EXPECT_EQ(anna->Get("other-player " + benId)["Common"]["DeviceId"], "");

    anna->Play("wait 1 ; tap profileTab ; tap change ; tap element3638 ; tap nameField ; erase 16 ; type Anna ; enter");
    anna->Play("tap apply ; tap friendsTab");
    anna->Sync();
    ben.reset();
    ben = Start("ben");
    ben->Play("do open-friends 1 ; wait 1 ; expect player" + annaId + "/name Anna");
    EXPECT_EQ(ben->Get("other-player " + annaId)["View"]["AvatarId"], 3638);

    ben->Play("tap player" + annaId + "/more ; tap remove");
    EXPECT_EQ(anna->Play(pull + " ; wait gone player" + benId)["friends"], Ids({"1"}));
}

TEST_F(TwoGamesTest, ARequestReachesARunningGameAsAPush) {
    const auto anna = Start("anna"), ben = Start("ben");
    ben->Play("do notifications on");
    anna->Play("do search-players " + benId + " ; wait 0.2 ; do friend invite " + benId);
    EXPECT_EQ(ben->Play("wait 2")["received"], Ids({annaId}));
    EXPECT_EQ(ben->Play("do poll-friends")["received"], Ids({annaId})) << "it has also waited for the poll";

    anna->Play("do notifications on");
    ben->Play("do friend accept " + annaId);
    anna->Play("do notification-tray ; pause 60 ; wait shown NotificationTray");
    EXPECT_EQ(anna->Get("notifications")["delivered"], Ids({"push"})) << "she was away";
}

TEST_F(TwoGamesTest, TheyVisitEachOtherAndLeaveBothCitiesAsTheyWere) {
    const auto anna = Start("anna"), ben = Start("ben");
    const auto buildings = [](const Phone& phone) {
        Json records = Json::object();
        const Json all = phone.Get("records");
        // Only the buildings at home are compared; rewards may change other records.
        for (const auto& [key, record] : all.items())
            if (key.starts_with("UnitsManager_Brannock_WorldUnit")) records[key] = record;
        return records;
    };
    ben->Play("do rename <size=900>{0} ; do build 57 ; do build 57 ; do build 57");
    ben->Sync();
    const Json hers = buildings(*anna), his = buildings(*ben);
    ASSERT_EQ(his.size(), hers.size() + 3);

    anna->Play("do search-players " + benId + " ; wait 0.2 ; do visit " + benId + " ; wait 1 ; wait loaded ; wait 1");
    ben->Play("do visit " + annaId + " ; wait 1 ; wait loaded ; do help-friend 1 ; wait 1");
    ben->Play("expect GuestFriendWindow/actions x2");  // her town is new, and has only three buildings to help at
    // Each is in the other's city by now, so it is Anna who counts the three extra buildings.
    EXPECT_EQ(anna->Get("units")["map"], ben->Get("units")["map"].get<int>() + 3);
    anna->Play("expect GuestFriendWindow/hostName <size=900>{0} ; expect GuestFriendWindow/actions x5");
    EXPECT_EQ(anna->Play("do help-friend 5 ; wait 1 ; tap GuestRewardWindow/collect ; wait 2")["rewards"], 1);

    for (const Phone* guest : {anna.get(), ben.get()}) guest->Play("tap GuestFriendWindow/home ; wait 1 ; wait loaded");
    EXPECT_EQ(buildings(*anna), hers);
    EXPECT_EQ(buildings(*ben), his);
}

TEST_F(TwoGamesTest, ALinkInvitesWhoeverOpensIt) {
    const auto anna = Start("anna");
    anna->Play("do open-friends 4 ; wait 1 ; do share-profile");
    const std::string text = anna->Get("shared")["text"];
    // The link starts after the first line break of the shared text.
    const auto cleo = Start("cleo", {"--open-link", text.substr(text.find('\n') + 1)});
    EXPECT_EQ(cleo->Get("friends")["received"], Ids({annaId}));
    const std::string cleoId = cleo->Play("wait 1 ; tap accept")["me"];
    EXPECT_EQ(anna->Play("do poll-friends")["friends"], Ids({"1", cleoId}));
}

TEST_F(TwoGamesTest, TheGameServiceBringsTheCityToASecondPhone) {
    auto phone = Start("phone"), tablet = Start("tablet");
    phone->Play("do have 5 321 ; do game-service succeed 2 ; do sign-in game-service ; wait 1");
    phone->Sync();
    tablet->Play("do sign-in game-service ; wait 1 ; tap AccountSheet/account2 ; wait 2");
    const Json after = tablet->Play(
        "tap SelectSaveWindow/social/button ; wait 0.5 ; tap SelectSaveWindow/submit/sure ; wait 1 ; wait loaded");
    EXPECT_EQ(after["me"], annaId);
    EXPECT_EQ(tablet->Get("wallet")["5"], 321);

    // Short visits, which end before the first minute is over.
    phone.reset();
    // The game on the phone had to end first, as the loop starts it again. `bucks` becomes 401 on
    // the tablet and then 402 on the phone, and each amount must reach the other device without a
    // call of Sync.
    int bucks = 400;
    for (const char* next : {"phone", "tablet"}) {
        tablet->Play(fmt::format("do have 5 {}", ++bucks));
        tablet.reset();
        tablet = Start(next);
        EXPECT_EQ(tablet->Get("wallet")["5"], bucks) << next;
    }
}

}  // namespace
