#pragma once

/// Registers the components of the units constructor's scene.
void StartUnitsConstructor();
/// Opens the units constructor in the game's place, without any manager of the game. Test scripts ask by `get stage`
/// for the unit on the stage, its offsets and its composition, and for the clipboard and the cursor.
void OpenUnitsConstructor();
