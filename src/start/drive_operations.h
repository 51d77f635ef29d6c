#pragma once

/// What drives ask of the game's ground floor and do to it: managers, records, loads, the language.
void AddDriveOperations();
