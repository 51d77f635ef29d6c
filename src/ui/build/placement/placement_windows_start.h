#pragma once

/// Registers the components of placement and edit mode, and what test scripts can ask and do there.
void StartPlacementWindows();
