/*
 * Runs the whole game with its server in a temporary folder and lets a test play it. Launch builds
 * it, Start also steps frames until it plays or needs an answer, Quit reports its logged errors
 * and destroys it, and Kill puts the installation back as it was before the end. The
 * installation's files and the server's folder outlive the game object, which is how a later start
 * finds what was saved.
 */
#include "support/game_test.h"

#include <cmath>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/app/drive.h"
#include "engine/core/log_book.h"
#include "engine/core/text/pattern.h"
#include "localserver/local_server.h"
#include "server/identity/authentification_manager.h"
#include "start/entry_point.h"
#include "support/running_game.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/exception_handler_system.h"
#include "ui/main/saves/select_save_window.h"

namespace fs = std::filesystem;

namespace {
/// The file in which an installation's stepped clock keeps its time from one run to the next.
constexpr const char* ClockFile = "clock";
}  // namespace

GameTest::GameTest(NotStarted) {
    fs::create_directories(folder / "server");
}
GameTest::GameTest() : GameTest(NotStarted()) {
    // The delegated constructor is done by now, so the destructor still runs when this throws, and
    // its Quit reports the errors that were logged.
    if (!Start()) throw std::runtime_error("the game did not start");
}
GameTest::~GameTest() {
    Quit();
}

RunningGame& GameTest::Game() {
    if (!_game) throw std::logic_error("the game is not running: call Start first");
    return *_game;
}
Application& GameTest::App() {
    return Game().App();
}
LocalServer& GameTest::Server() {
    return Game().Server();
}

// ---- playing

std::string GameTest::Play(const std::string& steps) {
    // That step would end this program as if the test had passed.
    if (Pattern(R"((^|[;\n])\s*kill(\s|$))").Search(steps)) throw std::logic_error("in a test, call Kill() instead");
    std::istringstream script(steps);
    std::ostringstream printed, complaint;
    if (Drive(App(), printed, complaint).Play(script) != 0) ADD_FAILURE() << complaint.str();
    return printed.str();
}

Json GameTest::Get(const std::string& question) {
    return ParseJson(Play("get " + question));
}

void GameTest::Wait(double seconds) {
    Wait([] { return false; }, seconds);
}

bool GameTest::Wait(const std::function<bool()>& condition, double seconds) {
    // One second at 1/30 is 30 frames; anything shorter than a frame is still one. The condition
    // is asked before each frame and once after the last.
    for (long frames = std::max(1L, std::lround(seconds / frameSeconds)); frames > 0; --frames) {
        if (condition()) return true;
        App().Frame(frameSeconds);
    }
    return condition();
}

bool GameTest::IsPlaying() {
    return RunningGame::IsPlaying();
}

void GameTest::AllowError(std::string text) {
    // A running game hears of it now; later ones get the whole list from Launch.
    if (_game) LogBook::Get().Allow(text);
    _allowedErrors.push_back(std::move(text));
}

std::vector<std::string> GameTest::DifferencesFromServer() {
    std::map<std::string, Json> here, there;
    const SaveSystem::Changed save = EntryPoint::PickupAllSaveData();
    for (const SaveTexts* records : {&save.UserSave, &save.WorldSave})
        for (const auto& [key, record] : *records) here[key] = Json::parse(record.Text);
    Server().Change([&](GameServer& server) {
        for (const auto& record : server.Players().Records(AuthentificationManager::ServerId()))
            there[record.Key] = Json::parse(record.Json);
    });
    std::vector<std::string> differences;
    for (const auto& [key, record] : here)
        if (!there.contains(key) || there[key] != record)
            differences.push_back(fmt::format("{}: {} here, {} there", key, record.dump(),
                                              there.contains(key) ? there[key].dump() : "nothing"));
    // The first loop cannot see records that only the server has.
    for (const auto& [key, record] : there)
        if (!here.contains(key)) differences.push_back(key + " is only on the server");
    return differences;
}

// ---- ending and starting

void GameTest::Launch() {
    if (_game) throw std::logic_error("the game is running already: call Quit or Kill first");
    _game = std::make_unique<RunningGame>(RunningGame::OptionsFor(Installation()), folder / "server");
    for (const std::string& text : _allowedErrors) LogBook::Get().Allow(text);
}

bool GameTest::Start(const std::function<void()>& prepare) {
    Launch();
    if (prepare) prepare();
    // Windows that need an answer end the waiting as well, or it would use up its whole time.
    Wait([] {
        return IsPlaying() || ExceptionHandlerSystem::IsWindowOpen() || WindowManager::IsWindowOpen<SelectSaveWindow>();
    });
    return IsPlaying() && !ExceptionHandlerSystem::IsWindowOpen();
}

void GameTest::Quit() {
    if (!_game) return;
    for (const std::string& error : LogBook::Get().TakeErrors()) ADD_FAILURE() << "an error was logged: " << error;
    _game.reset();
}

void GameTest::Kill() {
    // The game has to end in order, so the installation is put back to what it was before that.
    const fs::path data = Installation(), kept = folder / "before-kill";
    // Copied while the game still runs, as Quit may write more than a killed game could.
    fs::copy(data, kept, fs::copy_options::recursive);
    Server().Add({});  // the last words of a game that ends in order
    Quit();
    // The clock alone is kept from the ended game, so time does not run backwards. The old folder
    // must be gone before the copy can take its name.
    fs::rename(data / ClockFile, kept / ClockFile);
    fs::remove_all(data);
    fs::rename(kept, data);
}

void GameTest::Restart(double secondsAway) {
    Quit();
    double time = 0;
    std::ifstream(Installation() / ClockFile) >> time;
    // Without std::fixed a time like 1700003600 would be written as 1.7e+09 and lose its seconds.
    std::ofstream(Installation() / ClockFile) << std::fixed << time + secondsAway;
    if (!Start()) throw std::runtime_error("the game did not start again");
}

void GameTest::UsePhone(const std::string& name) {
    if (_game) throw std::logic_error("the game is still running: call Quit or Kill first");
    // Read before `_phone` changes and written after, as Installation() then names another folder:
    // the new phone goes on at the same time.
    const std::string time = folder.Read(Installation() / ClockFile);
    _phone = name;
    if (!time.empty()) folder.Write(Installation() / ClockFile, time);
    // Written only when there is none, so a phone that is used again keeps its id. The name is
    // filled up with zeros or cut to 32 characters: "tablet" gets 26 zeros.
    if (!fs::exists(Installation() / "device_id"))
        folder.Write(Installation() / "device_id", fmt::format("{:0<32.32}", name));
}
