#pragma once

/// Adds what test scripts (drives) can ask and do about managers, records, loads and the language.
void AddDriveOperations();
