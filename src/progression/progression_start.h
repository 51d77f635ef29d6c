#pragma once

/// Registers what drives do to quests, gifts and time windows.
void StartProgression();
