#pragma once
#include <string>

#include "localserver/players.h"
#include "localserver/pushes.h"

class GameServer;

/// Adds the requests by which players find and befriend each other:
///
///     friend/list             finds players by id, social-network id or part of the name, or proposes some. It gives
///                             their profiles and their buildings, and nothing else of a save.
///     firebase/send           keeps a message for another player, and pushes it.
///     firebase/getMessages    hands out the messages that wait for a player, in order. Each waits until the player's
///                             save on this server names it among its "HeardMessages". Only players who were asked may
///                             accept: other acceptances are held back until the receiver's save tells of an invite
///                             link. A player's own answers come back to them while their save does not agree: it
///                             may be another phone's.
void AddFriendRequests(GameServer& server);

/// Stores a message until the receiver's next poll, and pushes it with the words of `push`. Made-up players accept
/// every request at once.
void PostMessage(GameServer& server, const std::string& receiver, const Players::Message& message,
                 Pushes::Content push = {});

/// Removes a player with all data, also from the lists of friends and of those whom the player has asked.
void RemovePlayer(GameServer& server, const std::string& player);
