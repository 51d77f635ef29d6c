#pragma once

/// Registers what the map and its views are made of, and what drives can ask of the map and do to it.
void StartWorld();
