#pragma once

/// Registers the commands with which test scripts ask about animals and the map's animated scenes: `get animals`, `get
/// map-scenes`.
void StartWildlife();
