#pragma once
#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/scene/routine.h"

/// Brings the game in step with its servers, at the start and when the player comes back.
class ServerConnection : public Current<ServerConnection> {
public:
    /// The first load's steps between the game's ground floor and the player's city: the server's time, design data and
    /// texts, the version, and the pictures and sounds of the current world. A failure ends the load.
    static Routine ConnectToServer();
    /// Nothing happens without a server.
    static Routine ReconnectToServer(bool isNeedSendAllWorldData);

    /// The server knows the player, and the save is up to date: once in each `ConnectToServer`.
    static Event<>& OnServerConnected() { return Get()._onServerConnected; }

private:
    Event<> _onServerConnected;
};
