#pragma once

/// Registers the window of the road map (the plan of missions), and for test scripts:
///
///     get road-map        {"shines": true, "stages": {"1": {"done": false, "reached": [1, 3]}, ...}}
void StartRoadMap();
