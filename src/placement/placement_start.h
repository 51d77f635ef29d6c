#pragma once

/// Registers this folder's components.
void StartPlacement();
