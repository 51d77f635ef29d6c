#pragma once

/// Registers the dialogs about the warehouse and about collecting.
void StartFacilityDialogs();
