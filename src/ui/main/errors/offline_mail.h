#pragma once

/// Letters to support for players who cannot reach the game's own form.
namespace OfflineMail {

/// Opens the player's mail program with a letter that tells support their device and account.
void Open();

}  // namespace OfflineMail
