#pragma once

/// Registers the building window with its panels and widgets.
void StartBuildingWindow();
