#pragma once

/// For developers: deletes the city on the device and on the server, and ends the game. When the server does not
/// answer, the next start asks it again.
void WipeUser();
