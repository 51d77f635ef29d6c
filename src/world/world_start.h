#pragma once

/// Registers the components of the map and its views, and what scripts (`./play --drive`) can ask of the map and do to
/// it.
void StartWorld();
