#pragma once

/// Registers the windows of the barter market and of the bookshop.
void StartHouseWindows();
