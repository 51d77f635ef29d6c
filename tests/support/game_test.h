#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/json.h"
#include "support/temporary_folder.h"

class Application;
class LocalServer;
class RunningGame;

/// The fixture for tests of the whole game: a new player's city is on the screen, with the built content, the real
/// store and the local server. The clock is stepped, so every run is the same. Any logged error fails the test, unless
/// `AllowError` has announced it.
///
///     class WalletTest : public GameTest {};
///
///     TEST_F(WalletTest, WoodSurvivesACrash) {
///         const int before = StockManager::Data().Count(101);
///         Play("do give 101 5 ; wait 0.1");
///         Kill();
///         ASSERT_TRUE(Start());
///         EXPECT_EQ(StockManager::Data().Count(101), before + 5);
///     }
class GameTest : public testing::Test {
protected:
    /// For a fixture that prepares something before it calls `Start` itself.
    struct NotStarted {};

    GameTest();
    explicit GameTest(NotStarted);
    ~GameTest() override;

    // ---- playing
    /// Plays steps of a drive (`engine/app/drive.h`) and returns what they print. A step that fails fails the test.
    std::string Play(const std::string& steps);
    /// The answer to a drive's `get`: `Get("wallet")`.
    Json Get(const std::string& question);
    /// Runs frames for so many of the game's seconds. `Play("pause 3600")` is much cheaper for long times.
    void Wait(double seconds);
    /// Runs frames until the condition holds. False when it still does not after `seconds`.
    bool Wait(const std::function<bool()>& condition, double seconds = 120);
    /// Whether the city is on the screen and can be played.
    static bool IsPlaying();
    /// Each record that differs between the city here and the one on the server, which a sync makes equal.
    std::vector<std::string> DifferencesFromServer();
    /// Until the test ends, errors that contain this text are wanted. The empty text allows all.
    void AllowError(std::string text);

    // ---- ending and starting; pointers into the game do not survive these
    /// Quits, and starts again so many seconds later. The test fails unless the city comes back.
    void Restart(double secondsAway = 0);
    /// The player closes the game, which saves as it ends.
    void Quit();
    /// The system ends the game without warning: only what earlier frames have stored is kept.
    void Kill();
    /// Starts the game and waits for the city. False when the load stops at an error window or a question instead.
    /// `prepare` runs before the first frame: `Start([this] { Play("server offline"); })`.
    bool Start(const std::function<void()>& prepare = {});
    /// Only makes the game, for a test that ends it in the middle of its start.
    void Launch();
    /// Between two runs: the next `Start` is on the phone with this name. All phones share the server and the time.
    void UsePhone(const std::string& name);

    Application& App();
    LocalServer& Server();
    /// The data folder of the phone in use.
    std::filesystem::path Installation() const { return folder / _phone; }

    /// Holds the installations and the server's players; tests may put their own files there.
    const TemporaryFolder folder;
    /// Of the frames that `Wait` runs. Longer frames let much time pass cheaply.
    double frameSeconds = 1.0 / 60;

private:
    RunningGame& Game();

    std::string _phone = "phone";
    std::vector<std::string> _allowedErrors;
    std::unique_ptr<RunningGame> _game;
};
