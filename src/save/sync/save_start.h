#pragma once

/// Registers what drives (scripted runs of the game) can do to the save: sign in, begin with an empty installation, put
/// records into the store.
void StartSave();
