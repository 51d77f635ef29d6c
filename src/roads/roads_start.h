#pragma once

/// Registers the components of roads, and the commands with which test scripts look at roads and lay them.
void StartRoads();
