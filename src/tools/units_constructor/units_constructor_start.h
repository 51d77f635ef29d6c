#pragma once

/// Registers what the scene of the units constructor is made of.
void StartUnitsConstructor();
/// Puts that scene in the game's place. No manager of the game is loaded. Drives ask it by `get stage` for the unit,
/// its offsets and its composition, and for the clipboard and the cursor.
void OpenUnitsConstructor();
