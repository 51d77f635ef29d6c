#pragma once

/// Registers the road map's window, and for test scripts:
///
///     get road-map        {"shines": true, "stages": {"1": {"done": false, "reached": [1, 3]}, ...}}
void StartRoadMap();
