#pragma once

/// Registers what drives can ask of animals and of the map's scenes: `get animals`, `get map-scenes`.
void StartWildlife();
