#pragma once

class GameServer;

/// The server's side of the player's save: it keeps one for each player, and decides which one a device goes on with.
///
/// A device that gets a save gets a mark with it, as one more record, which it sends back with all its records. The
/// first device that writes goes on with the save. All others hold an old copy from then on: their syncs are refused,
/// and when they start anew they get the present one. So nothing is ever mixed, and an answer that was lost on the way
/// does no harm. An installation that never had a mark does not replace a save: its player chooses.
///
/// A device that cannot read some of its records names them in "WantedRecords_User". It gets the server's copies with
/// the first verdict, and they stay part of the save.
void AddSaveExchange(GameServer& server);
