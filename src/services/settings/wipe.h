#pragma once

/// For developers: deletes the city on the device and on the server, and ends the game. If the server does not answer,
/// the next start asks again.
void WipeUser();
