#pragma once

#include <string>

class GameServer;
class Players;

/// The server's side of the player's save: it keeps one for each player, and decides which city wins.
///
/// At each start a device sends its whole city. The first of these rules that fits decides:
/// 1. The server has no city of this player: the device's city counts.
/// 2. The device was never given the server's city, as after a new installation: the player chooses.
/// 3. The device's city is out of date: the server's city takes its place. Either another device has written since, or
///    the server's city was played for longer: then the device was put back to a backup, or has lost so much that it
///    began anew.
/// 4. Otherwise the device's city takes the place of the server's, which lacks what happened since the last sync.
///
/// A device gets a mark with the city, as one more record, which it sends back with the others. The first device that
/// writes makes all other marks worthless: from then on the syncs of the other devices are refused, and their players
/// are told to start anew. So two cities are never mixed, and a lost answer does no harm.
///
/// A device that cannot read some of its records names them in "WantedRecords_User". By rule 4 it gets the server's
/// copies, which stay part of the save.
///
/// Another server may have given out the same ids and marks, or this one before it lost its file. So the id with which
/// a player began ("ActiveUserIdentifier") has to match too. Otherwise the city is somebody else's, who becomes a new
/// player, or is told at their next sync to start anew.
///
/// A city that a device leaves for another one is kept as long as an account or another device leads to it. An account
/// leads to one city. Players who sign in with an account new to the server, in a city that already has one of that
/// kind, are asked whether the account gets a city of its own, or this one.
///
/// The server keeps a gift, and hands it out again and again, until a save names it. The device takes nothing that its
/// save names already. So nothing is lost with an answer, or when a phone dies while a tablet plays on, and nothing
/// comes twice:
/// - Presents and gifts from pushes are named in the list "ReceivedGifts_User", and each by a record
///   "ReceivedGifts_User_ID", since the list may break on the device. Gifts that are not named are put into the city
///   that wins, together with their names. A push only brings them sooner. A beginner's presents wait until the main
///   tutorial is finished, and presents for a world until the player has been there.
/// - A promo code pays until its reward is named there: see `support_requests.h`.
/// - Friends' messages wait for the next poll: see `friend_requests.h`.
void AddSaveExchange(GameServer& server);

/// Whether the player's save on the server names the gift as received.
bool IsNamedInSave(const Players& players, const std::string& player, const std::string& giftId);
