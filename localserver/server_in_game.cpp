#include "localserver/server_in_game.h"

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>

#include "engine/app/application.h"
#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "engine/net/http.h"

namespace {

using Words = Operations::Words;

LocalServer::Options OptionsOf(const Application::Options& settings, const std::filesystem::path& players) {
    LocalServer::Options options;
    options.Data = players.empty() ? settings.Data : players;
    options.Bundles = settings.Content / "bundles";
    options.ReadConfiguration(settings.Content);
    return options;
}

struct TroubleName {
    const char* word;
    Trouble::Kind kind;
    bool hasValue;
};
constexpr TroubleName troubleNames[] = {
    {"offline", Trouble::Kind::Offline, false}, {"error", Trouble::Kind::Error, true},
    {"status", Trouble::Kind::Status, true},    {"body", Trouble::Kind::Body, true},
    {"drop", Trouble::Kind::Drop, false},       {"repeat", Trouble::Kind::Repeat, false},
};

Trouble ReadTrouble(const Words& words) {
    for (const TroubleName& name : troubleNames) {
        if (words.front() != name.word) continue;
        Trouble trouble;
        trouble.What = name.kind;
        std::size_t next = 1;
        if (name.hasValue) trouble.Body = words.at(next++);
        if (name.kind == Trouble::Kind::Error || name.kind == Trouble::Kind::Status)
            trouble.Code = std::stoi(trouble.Body);
        for (; next < words.size(); ++next)
            if (words[next] == "next")
                trouble.IsOnce = true;
            else
                trouble.Request = words[next];
        return trouble;
    }
    throw std::runtime_error("the server knows no such step");
}

}  // namespace

ServerInGame::ServerInGame(Application& application, const std::filesystem::path& players)
    : _server(OptionsOf(application.Settings(), players)),
      _timeAtStart(Clock::Get().UnixTime() - Clock::Get().TimeWithSleep()) {
    KeepTime();
    application.FrameEnding.Subscribe(this, [this] { KeepTime(); });
    application.Paused.Subscribe(this, [this](bool) { KeepTime(); });
    AddDriveSteps();
}

/// Setting the device's clock does not set the server's.
void ServerInGame::KeepTime() {
    _server.SetTime(std::int64_t(_timeAtStart + Clock::Get().TimeWithSleep()));
}

void ServerInGame::AddDriveSteps() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("requests", [this] { return Json{{"requests", _server.Requests()}}; });
    operations.AddQuestion("downloads", [this] {
        Json files = Json::array();
        for (const std::string& request : _server.Requests())
            if (request.starts_with("GET ")) files.push_back(request.substr(request.rfind('/') + 1));
        return Json{{"downloads", std::move(files)}};
    });
    operations.AddQuestion("saves", [this] {
        static constexpr std::string_view saves[] = {"user/state", "world/state", "user/newGame",
                                                     "user/login", "user/sync",   "user/wipe"};
        Json asked = Json::array();
        for (const std::string& request : _server.Requests())
            if (std::ranges::count(saves, request)) asked.push_back(request);
        return Json{{"saves", std::move(asked)}};
    });
    operations.AddCommand("server", [this](const Words& words) { Disturb(words); });
    operations.AddCommand("network", [](const Words& words) {
        const std::string& name = words.at(0);
        Device::Get().SetNetwork(name == "none"      ? Network::None
                                 : name == "carrier" ? Network::Carrier
                                                     : Network::Local);
    });
}

void ServerInGame::Disturb(Words words) {
    const std::string what = words.at(0);
    if (what == "online") {
        _server.EndTroubles();
        _server.SetInternet(true);
        Http::Get().AnswerDelay = 0;
    } else if (what == "delay") {
        Http::Get().AnswerDelay =
            words.at(1) == "forever" ? std::numeric_limits<double>::infinity() : std::stod(words.at(1));
    } else if (what == "version") {
        _server.Change([&](GameServer& game) { game.RequiredVersion = words.at(1); });
    } else if (what == "verdict") {
        _server.Change([&](GameServer& game) { game.Saves.Verdict = std::stoi(words.at(1)); });
    } else if (what == "ban") {
        _server.Change([&](GameServer& game) { game.Saves.BanStatus = std::stoi(words.at(1)); });
    } else if (what == "changed") {
        _server.Change([&](GameServer& game) { game.Saves.Changed = words.at(1); });
    } else if (what == "internet") {
        _server.SetInternet(words.at(1) != "off");
    } else {
        _server.Add(ReadTrouble(words));
    }
}
