#pragma once

/// Registers the components of roads, and what drives can ask of them and do to them.
void StartRoads();
