#pragma once
#include <string>

#include "localserver/players.h"

class GameServer;

/// What players do with each other:
///
///     friend/list             finds players by id, social-network id or part of the name, or proposes some. It gives
///                             their profiles and their buildings, and nothing else of a save.
///     firebase/send           keeps a message for another player
///     firebase/getMessages    hands out those that wait, in order and once
void AddFriendRequests(GameServer& server);

/// Takes a message on its way. Made-up players accept every request at once.
void PostMessage(GameServer& server, const std::string& receiver, const Players::Message& message);
