#pragma once
#include <string>

#include "localserver/players.h"
#include "localserver/pushes.h"

class GameServer;

/// What players do with each other:
///
///     friend/list             finds players by id, social-network id or part of the name, or proposes some. It gives
///                             their profiles and their buildings, and nothing else of a save.
///     firebase/send           keeps a message for another player, and pushes it.
///     firebase/getMessages    hands out those that wait, in order. They wait until the player's save, as it stands
///                             here, names them among its "HeardMessages". Only who was asked may accept: what others
///                             answer stays back, until the save tells of an invite link. A player's own answers come
///                             back to him while his save does not agree with them: it may be that of another phone.
void AddFriendRequests(GameServer& server);

/// Takes a message on its way: it waits for the poll, and is pushed with the words of `push`. Made-up players accept
/// every request at once.
void PostMessage(GameServer& server, const std::string& receiver, const Players::Message& message,
                 Pushes::Content push = {});

/// With all that is his. He leaves the lists of his friends, and of those whom he has asked.
void RemovePlayer(GameServer& server, const std::string& player);
