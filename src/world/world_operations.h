#pragma once

/// What drives and the game's console can ask of the map and do to it.
void AddWorldOperations();
