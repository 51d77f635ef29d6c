#pragma once
#include "foundation/lifecycle/manager_type.h"

/// Writes the records of managers that do not ask for it themselves, so that a crash costs the player a few seconds.
namespace AutoSave {

constexpr double AutoSaveInterval = 15;

/// Saves again and again, one manager in each frame; never ends by itself.
Routine Process(Managers& managers);
/// All at once: the game is about to leave the screen. One record that cannot be written does not stop the others.
void ForceAutoSave(Managers& managers);
/// Brings the server up to date. There is nothing to send yet, so it only waits until there is a network.
Routine SyncProcess(Managers& managers);

}  // namespace AutoSave
