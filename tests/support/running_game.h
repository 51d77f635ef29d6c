#pragma once
#include <filesystem>
#include <optional>

#include "engine/app/application.h"
#include "localserver/server_in_game.h"
#include "server/configuration/development_server.h"

/// One run of the whole game with its local server, as `./play` starts it. Tests use it through `GameTest`, benchmarks
/// through `MeasuredGame`.
class RunningGame {
public:
    /// Off-screen, with the built content and this folder as the installation.
    static Application::Options OptionsFor(const std::filesystem::path& data);
    /// Whether the city is on the screen and can be played.
    static bool IsPlaying();
    /// What the process holds once the player has seen the screen as it is now.
    static double Megabytes();

    /// No frame has run yet. `players`: the server's folder, when several installations share it.
    explicit RunningGame(Application::Options options, const std::filesystem::path& players = {});

    Application& App() { return _application; }
    LocalServer& Server() { return _server->Server(); }

private:
    // The server outlives the application, which may still send requests while it ends.
    std::optional<ServerInGame> _server;
    DevelopmentServer _address;
    Application _application;
};
