#pragma once

/// Registers the dialogs for a full warehouse, and for collecting the goods of all buildings at once.
void StartFacilityDialogs();
