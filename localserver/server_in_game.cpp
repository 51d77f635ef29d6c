/*
 * Ties a local game server to the running application and exposes it to scripted steps. The
 * constructor builds the server's options, sets the server's time and keeps it current at frame
 * ends and pauses, then registers questions that read the server and commands that disturb it.
 * Commands turn their words into a trouble, a network state or a direct change of the server's
 * data. The registered functions capture `this`, so the object must stay in place for as long as
 * they can be called.
 */
#include "localserver/server_in_game.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "engine/net/http.h"
#include "localserver/friend_requests.h"

namespace {

// An empty `players` means that players are kept in the application's own data folder. The
// constructor makes the same choice for the clock's file, so the two must be changed together.
LocalServer::Options OptionsOf(const Application::Options& settings, const std::filesystem::path& players,
                               const std::filesystem::path& sources) {
    LocalServer::Options options;
    options.Data = players.empty() ? settings.Data : players;
    options.Bundles = settings.Content / "bundles";
    options.Sources = sources;
    options.ReadConfiguration(settings.Content);
    return options;
}

struct TroubleStep {
    const char* usage;
    Trouble::Kind kind;
    bool hasValue;
};
// `AddCommands` keeps references to these rows in its lambdas, which is sound only because the
// array has static storage.
constexpr TroubleStep troubleSteps[] = {
    {"server offline", Trouble::Kind::Offline, false},   {"server error CODE", Trouble::Kind::Error, true},
    {"server status CODE", Trouble::Kind::Status, true}, {"server body TEXT", Trouble::Kind::Body, true},
    {"server drop", Trouble::Kind::Drop, false},         {"server repeat", Trouble::Kind::Repeat, false},
};

// For 'server error 4 user/sync next' the words are 4, user/sync and next: `Code` becomes 4,
// `Request` becomes user/sync and `IsOnce` is set.
Trouble ReadTrouble(const TroubleStep& step, const Words& words) {
    Trouble trouble;
    trouble.What = step.kind;
    if (step.hasValue) trouble.Body = words.Text(0);
    // Only these two kinds read the word as a number; for a body it is free text.
    if (step.kind == Trouble::Kind::Error || step.kind == Trouble::Kind::Status) trouble.Code = words.Int(0);
    // Starts after the value, if the step has one. The optional words may come in either order,
    // and of several request names the last one counts.
    for (std::size_t at = step.hasValue ? 1 : 0; words.Has(at); ++at)
        if (words.Text(at) == "next")
            trouble.IsOnce = true;
        else
            trouble.Request = words.Text(at);
    return trouble;
}

void SetNetwork(const Words& words) {
    const std::string& name = words.Text(0);
    // Every word other than none and carrier selects the local network.
    Device::Get().SetNetwork(name == "none" ? Network::None : name == "carrier" ? Network::Carrier : Network::Local);
}

void SetDelay(const Words& words) {
    // An infinite delay never runs out, so no answer falls due.
    Http::Get().AnswerDelay = words.Text(0) == "forever" ? std::numeric_limits<double>::infinity() : words.Number(0);
}

}  // namespace

ServerInGame::ServerInGame(Application& application, const std::filesystem::path& players,
                           const std::filesystem::path& sources)
    : _server(OptionsOf(application.Settings(), players, sources)),
      _clock((players.empty() ? application.Settings().Data : players) / "server_clock"),
      _timeAtStart(Clock::Get().UnixTime() - Clock::Get().TimeWithSleep()) {
    // Sets the time at once, so that the server does not wait for the end of the first frame.
    KeepTime();
    application.FrameEnding.Subscribe(this, [this] { KeepTime(); });
    // The flag is ignored: the time is set whichever way the pause changes.
    application.Paused.Subscribe(this, [this](bool) { KeepTime(); });
    AddQuestions();
    AddCommands();
}

/// Sets the server's time by the game's running time, so that changes of the device's clock do not reach the server.
void ServerInGame::KeepTime() {
    // `_timeAtStart` is the Unix time minus the running time, both taken once. Started at 1000000
    // with 20 seconds on the running clock, it is 999980; five seconds later the sum is 1000005,
    // whatever the device's clock says by then.
    _server.SetTime(_clock.At(std::int64_t(_timeAtStart + Clock::Get().TimeWithSleep())));
}

void ServerInGame::AddQuestions() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("requests", [this] { return Json{{"requests", _server.Requests()}}; });
    operations.AddQuestion("reports", [this] {
        Json reports;
        // The result leaves through the captured variable, so this relies on `Change` running the
        // function before it returns.
        _server.Change([&](GameServer& game) { reports = KeptReports(game); });
        return reports;
    });
    operations.AddQuestion("downloads", [this] {
        // Starts as an array, so that the answer is an empty list and not null when nothing was
        // downloaded.
        Json files = Json::array();
        for (const std::string& request : _server.Requests())
            if (request.starts_with("GET ")) files.push_back(request.substr(request.rfind('/') + 1));
        return Json{{"downloads", std::move(files)}};
    });
    operations.AddQuestion("saves", [this] {
        // Names must match in full. The answer keeps the order of the requests and their
        // repetitions.
        static constexpr std::string_view saves[] = {"user/state", "world/state", "user/newGame",
                                                     "user/login", "user/sync",   "user/wipe"};
        Json asked = Json::array();
        for (const std::string& request : _server.Requests())
            if (std::ranges::count(saves, request)) asked.push_back(request);
        return Json{{"saves", std::move(asked)}};
    });
}

void ServerInGame::AddCommands() {
    Operations& operations = Operations::Get();
    for (const TroubleStep& step : troubleSteps)
        operations.AddCommand(std::string(step.usage) + " [REQUEST] [next]",
                              [this, &step](const Words& words) { _server.Add(ReadTrouble(step, words)); });
    // Troubles, internet and delay are set by separate commands, so each needs its own reset. The
    // device's network is not reset here; 'network local' does that.
    operations.AddCommand("server online", [this] {
        _server.EndTroubles();
        _server.SetInternet(true);
        Http::Get().AnswerDelay = 0;
    });
    operations.AddCommand("server internet on|off",
                          [this](const Words& words) { _server.SetInternet(words.Text(0) == "on"); });
    operations.AddCommand("server delay SECONDS|forever", SetDelay);
    // The made-up device name differs from the game's own id, which is what makes the unit count
    // as taken. After 'server hold 703', a "unit/work" request for unit 703 is answered as busy.
    operations.AddCommand("server hold WHAT", [this](const Words& words) {
        _server.Change([&](UnitsConstructorServer& server) { server.Hold(words.Text(0), "another device"); });
    });
    operations.AddCommand("network none|carrier|local", SetNetwork);

    // Registers a command that edits the game server inside of `Change`. `how` is a plain function
    // pointer, so the lambdas passed here cannot capture anything; it is copied into the command
    // because this helper is gone once `AddCommands` returns.
    const auto change = [&](const char* usage, void (*how)(GameServer&, const Words&)) {
        operations.AddCommand(
            usage, [this, how](const Words& words) { _server.Change([&](GameServer& game) { how(game, words); }); });
    };
    change("server version VERSION", [](auto& game, auto& words) { game.RequiredVersion = words.Text(0); });
    change("server verdict NUMBER", [](auto& game, auto& words) { game.Saves.Verdict = words.Int(0); });
    change("server ban NUMBER", [](auto& game, auto& words) { game.Saves.BanStatus = words.Int(0); });
    change("server changed JSON", [](auto& game, auto& words) { game.Saves.Changed = words.Text(0); });
    // Sets the number and does not add to it: 200 and then 50 leaves a crowd of 50.
    change("server crowd COUNT", [](auto& game, auto& words) { game.MadeUp.Crowd = words.Int(0); });
    change("server message FROM ACTION [TO]", [](auto& game, auto& words) {
        // Without a third word the first player with records receives it, so at least one such
        // player must exist.
        const std::string receiver = words.Has(2) ? words.Text(2) : game.Players().WithRecords().at(0);
        PostMessage(game, receiver, {words.Text(0), words.Text(1), ""});
    });
    change("server gift SID COUNT [TO]", [](auto& game, auto& words) {
        const std::string receiver = words.Has(2) ? words.Text(2) : game.Players().WithRecords().at(0);
        // Throws so that a mistyped player id does not pass unnoticed.
        if (!game.Pushes().SendGift(receiver, words.Int(0), words.Int(1)))
            throw std::runtime_error("the server does not know that player");
    });
    change("server present RECORD SID COUNT", [](auto& game, auto& words) {
        // Presents pile up, unlike the values above, which replace the previous one.
        game.Saves.Presents.push_back({words.Text(0), words.Int(1), words.Int(2)});
    });
}
