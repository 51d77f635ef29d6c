#pragma once

/// Registers the components of the units constructor's scene.
void StartUnitsConstructor();
/// Opens the units constructor in place of the game, without the game's managers. In test scripts, `get stage` tells
/// the unit on the stage, its offsets and its composition, the clipboard and the cursor.
void OpenUnitsConstructor();
