#pragma once
#include <string>

/// Starts the simulated cloud services, and registers the commands by which test scripts act on friends and accounts:
///
///     get friends ; get other-player 2000000          # the lists, the help left; one profile
///     do friend invite|accept|decline|delete ID       # as the buttons on that player's card do
///     do friend-push invite ID                        # that player's request arrives as a push; one that waits
///                                                     # at the server instead: `server message ID invite`
///     do poll-friends ; do search-players Anna ; do rename Anna
///     do visit ID ; do visit-mayor ; do help-friend 5 ; do go-home
///     do social-network succeed [ACCOUNT]             # or ask, cancel, fail, silent; the same for game-service
///     do sign-in social-network|game-service ; do sign-out ... ; get accounts
///     do network-switches on ; do platform ios
///     do share-invite ; do open-link ADDRESS ; get shared ; do short-links fail ; do share-sheet succeed
void StartSocial();

/// Hands the game a link that the player has tapped outside of it, at any time after `StartSocial`.
void OpenLinkInGame(const std::string& address);
