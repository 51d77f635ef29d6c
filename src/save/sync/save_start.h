#pragma once

/// Registers what test scripts can do to the save: sign in, begin with an empty installation, put records into the
/// store.
void StartSave();
