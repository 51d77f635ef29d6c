#pragma once

/// Registers the quests' windows, and for test scripts:
///
///     do play-dialog ID            plays a dialog of the design; `get quest-windows` counts how often one has ended
///     do point-at-mission ID       opens the quest viewer as a tutorial does
///     do quest-reward SID COUNT... completes a made-up quest, which offers this reward
///     do select-quest ID           chooses the quest that the windows with quest cards show
///     do quest-bubbles             puts the wheel of quests on the screen, or refreshes it
void StartQuestWindows();
