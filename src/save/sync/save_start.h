#pragma once

/// Registers what drives do to the save: sign in, begin with an empty installation, put records into the store.
void StartSave();
