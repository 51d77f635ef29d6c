#pragma once

/// Letters to support without a connection to the game's own form.
namespace OfflineMail {

/// Opens the player's mail program with a letter that tells support which device and which account it is about.
void Open();

}  // namespace OfflineMail
