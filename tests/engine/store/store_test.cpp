#include "engine/store/store.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <fstream>
#include <optional>

#include "engine/core/log.h"
#include "engine/core/random.h"
#include "support/temporary_folder.h"

namespace {
using namespace std::string_literals;
using Keys = std::vector<std::string>;
constexpr auto Insertion = Store::Order::Insertion;

/// Another game on this machine, in a process that never outlives the test.
class OtherGame {
public:
    template <class Run>
    explicit OtherGame(Run run) : _process(fork()) {
        if (_process < 0) throw std::runtime_error("no process can be started");
        if (_process > 0) return;
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        run();
        _exit(1);
    }
    OtherGame(const OtherGame&) = delete;
    ~OtherGame() { Kill(); }

    /// False when it had ended by itself.
    bool Kill() {
        if (_process == 0) return false;
        int status = 0;
        kill(_process, SIGKILL);
        waitpid(std::exchange(_process, 0), &status, 0);
        return WIFSIGNALED(status);
    }

private:
    pid_t _process;
};

class StoreTest : public testing::Test {
protected:
    StoreTest() { Reopen(); }

    Store& Reopen() {
        store.reset();
        store.emplace(folder / "store.db");
        return *store;
    }

    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    // In memory where there is such a folder: hundreds of closed stores would wait for the disk.
    const TemporaryFolder folder{std::filesystem::exists("/dev/shm") ? "/dev/shm" : testing::TempDir()};
    std::optional<Store> store;
};

TEST_F(StoreTest, KeepsAnyTextAndNumberInTheirOrder) {
    const std::string scrambled = "\0\xff\xfe'\"; DROP TABLE records; \xd0\xaf\n"s;
    store->SetText("world", scrambled);
    store->SetText("", "no name");
    store->SetInt("lastVisitedWorld", -5'000'000'000);
    store->SetText("empty", "");
    EXPECT_EQ(store->GetText("world"), scrambled) << "before it is committed";
    ASSERT_TRUE(store->Commit());
    store->SetInt("world", 7);  // keeps its place
    store->Delete("");
    store->SetText("", "again");  // gets a new one
    ASSERT_TRUE(store->Commit());
    store->SetText("half a frame", "");

    Reopen();
    EXPECT_EQ(store->Keys(Insertion), (Keys{"world", "lastVisitedWorld", "empty", ""}));
    EXPECT_EQ(store->Keys(), (Keys{"", "empty", "lastVisitedWorld", "world"}));
    EXPECT_EQ(store->GetInt("lastVisitedWorld"), -5'000'000'000);
    EXPECT_EQ(store->GetText("world"), "7");
    EXPECT_TRUE(store->Has("empty"));
    EXPECT_EQ(store->GetText("empty", "nothing"), "");
    EXPECT_EQ(store->GetInt("empty", 3), 3);
    EXPECT_EQ(store->GetText("unknown", "nothing"), "nothing");

    store->SetText("gone", "");
    store->DeleteAll();
    store->SetText("new", scrambled);
    ASSERT_TRUE(store->Flush());
    EXPECT_EQ(Reopen().Keys(), Keys{"new"});
    EXPECT_EQ(store->GetText("new"), scrambled);
}

TEST_F(StoreTest, KeepsADamagedFileAside) {
    store->SetText("city", "mine");
    store.reset();
    std::ofstream(folder / "store.db") << std::string(5000, 'x');
    Reopen();
    EXPECT_TRUE(store->Keys().empty());
    EXPECT_EQ(std::filesystem::file_size(store->DamagedFile()), 5000u);
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("damaged"), std::string::npos);
    store->SetText("city", "new");
    ASSERT_TRUE(store->Commit());
    EXPECT_EQ(Reopen().GetText("city"), "new");
    EXPECT_EQ(store->DamagedFile(), "");
}

TEST_F(StoreTest, WritesAFileAnewThatBreaksWhileItIsOpen) {
    // More than the cache of the database, so that it must read the broken pages.
    for (int i = 0; i < 3000; ++i) store->SetText(std::to_string(i), std::string(3000, 'a'));
    ASSERT_TRUE(store->Flush());
    {
        std::fstream file(folder / "store.db", std::ios::in | std::ios::out | std::ios::binary);
        for (int page = 1; page < 2000; ++page) file.seekp(page * 4096) << std::string(4096, '\xee');
    }
    for (int i = 0; i < 3000; i += 2) store->SetText(std::to_string(i), "b");
    EXPECT_TRUE(store->Flush()) << store->Error();
    EXPECT_NE(store->DamagedFile(), "");
    Reopen();
    EXPECT_EQ(store->Keys().size(), 3000u);
    EXPECT_EQ(store->GetText("2998"), "b");
    EXPECT_EQ(store->GetText("1"), std::string(3000, 'a'));
}

TEST_F(StoreTest, TellsWhenItCannotWriteAndTriesAgain) {
    ASSERT_TRUE(store->Flush());
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit normal{};
    getrlimit(RLIMIT_FSIZE, &normal);
    const rlimit full{20'000, normal.rlim_max};  // as if the disk were full
    setrlimit(RLIMIT_FSIZE, &full);
    store->SetText("city", std::string(100'000, 'c'));
    const bool saved = store->Commit(), savedAgain = store->Commit();
    const std::string error = store->Error();
    setrlimit(RLIMIT_FSIZE, &normal);
    EXPECT_FALSE(saved || savedAgain);
    EXPECT_NE(error, "");
    EXPECT_EQ(logged.size(), 1u) << "one line, not one for each frame";
    EXPECT_EQ(store->GetText("city").size(), 100'000u);
    store->SetText("later", "frame");
    EXPECT_TRUE(store->Commit()) << store->Error();
    EXPECT_EQ(store->Error(), "");
    EXPECT_EQ(Reopen().GetText("city").size(), 100'000u);
}

TEST_F(StoreTest, BelongsToOneGameAtATime) {
    store.reset();
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    OtherGame other([&] {
        Store mine(folder / "store.db");
        if (write(ready[1], "!", 1) == 1) pause();
    });
    char byte;
    EXPECT_EQ(read(ready[0], &byte, 1), 1);
    try {
        Reopen();
        ADD_FAILURE() << "two games share one store";
    } catch (const StoreError& error) {
        EXPECT_NE(std::string(error.what()).find("in use by another running game"), std::string::npos);
    }
    EXPECT_TRUE(other.Kill());
    close(ready[0]);
    close(ready[1]);
    EXPECT_TRUE(Reopen().Keys().empty());
}

/// Every frame changes all records, removes some and brings new ones, so that any mixture of two frames shows.
void SaveFrame(Store& store, std::int64_t frame) {
    for (int i = 0; i < 12; ++i) store.SetInt("record" + std::to_string(i), frame);
    store.SetText("long", std::string(std::size_t(frame % 7) * 3000, 'x') + std::to_string(frame));
    store.Delete("only in " + std::to_string(frame - 1));
    store.SetInt("only in " + std::to_string(frame), frame);
    if (frame % 20 == 0 ? !store.Flush() : !store.Commit()) _exit(3);
}

/// 208 times in all, in parts that run side by side: starting processes is what takes long here.
class KilledStoreTest : public StoreTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Seeds, KilledStoreTest, testing::Range(1, 5));

TEST_P(KilledStoreTest, LosesNoFrameAndNoHalf) {
    store.reset();
    constexpr int Rounds = 52;
    void* shared = mmap(nullptr, 4096, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& written = *new (shared) std::atomic<std::int64_t>(0);  // the last frame that the game has committed
    RandomSource random{std::uint64_t(GetParam())};
    for (int round = 0; round < Rounds; ++round) {
        const std::int64_t before = written;
        OtherGame game([&] {
            Store mine(folder / "store.db");
            for (std::int64_t frame = before + 1;; ++frame) {
                SaveFrame(mine, frame);
                written = frame;
            }
        });
        // Some die while they open the store, which repairs what the one before has left; most while they save.
        for (int wait = 0; round % 8 != 0 && written == before && wait < 100'000; ++wait) usleep(100);
        usleep(useconds_t(random.Int(0, 2000)));
        ASSERT_TRUE(game.Kill()) << "the saving process failed by itself";

        Reopen();
        ASSERT_EQ(store->DamagedFile(), "");
        const std::int64_t frame = store->GetInt("record0");
        ASSERT_GE(frame, written);
        ASSERT_LE(frame, written + 1);
        if (frame > 0) {
            for (int i = 0; i < 12; ++i) ASSERT_EQ(store->GetInt("record" + std::to_string(i)), frame);
            ASSERT_EQ(store->GetText("long"), std::string(std::size_t(frame % 7) * 3000, 'x') + std::to_string(frame));
            ASSERT_EQ(store->GetInt("only in " + std::to_string(frame)), frame);
            ASSERT_EQ(store->Keys().size(), 14u);
        }
        written = frame;
        store.reset();
    }
    EXPECT_GT(written, Rounds);
    munmap(shared, 4096);
}
}  // namespace
