#pragma once

#include <string>

class GameServer;
class Players;

/// The server's side of the player's save: it keeps one for each player, and decides which city wins.
///
/// At each start a device sends its whole city. The first of these rules that fits decides:
/// 1. The server has no city of this player: the device's counts.
/// 2. The device was never given the city that is here, as after a new installation: the player chooses.
/// 3. The device's city is out of date: the server's takes its place. Either another device has written since, or the
///    server's was played for longer: then the device was put back to a backup, or has lost so much that it began anew.
/// 4. The device's city takes the place of the server's, which lacks what the last sync has missed.
///
/// Whoever is given the city gets a mark with it, as one more record, which comes back with the others. The first
/// device that writes makes all marks but its own worthless. From then on the others' syncs are refused, and their
/// players are told to start anew. So nothing is ever mixed, and an answer that was lost on the way does no harm.
///
/// A device that cannot read some of its records names them in "WantedRecords_User". By rule 4 it gets the server's
/// copies of these, and they stay part of the save.
///
/// Ids and marks may be those of another server, or of this one before it lost its file. So the id with which a player
/// began ("ActiveUserIdentifier") has to be the same too. Otherwise the city is somebody else's, who becomes a new
/// player, or is told at his next sync to start anew.
///
/// A city to which an account or another device leads outlives the device that leaves it for another one. An account
/// leads to one city. Whoever signs in with an account that is new here, where the city has one of that kind already, is
/// asked: his account gets a city of its own, or this one.
///
/// What the server gives, it keeps until a save has come that names it, and hands it out again until then. The device
/// takes nothing that its save names already. So a lost answer costs nothing, nor does a phone that dies while a tablet
/// plays on, and nothing comes twice:
/// - Presents and pushed gifts are named in "ReceivedGifts_User", and each by a record "ReceivedGifts_User_ID", since
///   the list may break on the device. Those that are not are put into the city that wins, together with their names.
///   A push is only quicker. A beginner's presents wait until he has finished the main tutorial, and those for a world
///   until he has been there.
/// - A promo code pays until its reward is named there: see `support_requests.h`.
/// - Friends' messages wait for the next poll: see `friend_requests.h`.
void AddSaveExchange(GameServer& server);

/// The player's save, as it stands here, names that gift.
bool IsNamedInSave(const Players& players, const std::string& player, const std::string& giftId);
