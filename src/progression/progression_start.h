#pragma once

/// Registers the commands with which test scripts change quests and daily gifts, and ask about time-limited bonuses.
void StartProgression();
