#pragma once
#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/scene/routine.h"

/// Brings the game in step with its servers, at the start and when the player comes back.
class ServerConnection : public Current<ServerConnection> {
public:
    /// Runs the steps of the first load that need a server, before the city is built: the server's time, design data
    /// and texts, the version, the save, and the current world's pictures and sounds. A failure ends the load.
    static Routine ConnectToServer();
    /// Sends the player's save, if the game server can be reached.
    static Routine ReconnectToServer(bool isNeedSendAllWorldData);

    /// Raised once in each `ConnectToServer`, when the server knows the player and the save is up to date.
    static Event<>& OnServerConnected() { return Get()._onServerConnected; }

private:
    Event<> _onServerConnected;
};
