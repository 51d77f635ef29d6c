#pragma once

/// Registers the building window with its panels and widgets, and what test scripts can do with it:
///
///     do set-level 78 3               # builds the unit up to that level, for nothing
///     do search-upgrade 78            # opens the building's window as a "Find" button does
///     do search-recipe 78 2
///     do building-step Upgrade        # what a tutorial's step asks of the open window
void StartBuildingWindow();
