#pragma once

/// Registers the windows for the choice of a login and for the player's name. Only test scripts open them so far: `do
/// open NameEnterWindow`.
void StartSignInWindows();
