#pragma once

/// Registers the commands with which test scripts change quests, gifts and time windows.
void StartProgression();
