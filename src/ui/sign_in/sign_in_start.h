#pragma once

/// Registers the login choice and the name entry. No way of the game leads to them yet: `do open NameEnterWindow`.
void StartSignInWindows();
