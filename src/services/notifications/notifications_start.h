#pragma once

/// Registers the simulated tray, and what test scripts do with notifications:
///
///     do notifications on|off              # the player's switch, which is off at first
///     get notifications                    # pending ones with their wall time, and delivered ones
///     do open-notification ReadyUpgrade    # a delivered one ("push" for a push) brings the game back; as the first
///                                          # step after `quit` it starts the game
///     do notification-tray                 # from now on the tray opens as it does for a player
///     do test-notification OrderTable 60   # as the developers' tools do
///     do push ID KEY VALUE...              # arrives during play; in a value ' stands for "
///
/// See also `zone` and `quit` among a test script's own steps, and `server gift`.
void StartNotifications();
