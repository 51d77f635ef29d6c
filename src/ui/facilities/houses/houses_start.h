#pragma once

/// Registers the windows of the barter market and the booker's house.
void StartHouseWindows();
