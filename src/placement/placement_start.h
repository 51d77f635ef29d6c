#pragma once

/// Registers the components with which the player places buildings.
void StartPlacement();
