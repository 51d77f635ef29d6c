#pragma once

/// Registers the windows for the choice of a login and for the player's name. Nothing in the game opens them yet, but a
/// test script can: `do open NameEnterWindow`.
void StartSignInWindows();
