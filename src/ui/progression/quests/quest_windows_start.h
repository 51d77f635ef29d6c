#pragma once

/// Registers the quests' windows, and for drives:
///
///     do play-dialog ID            plays a dialog of the design; `get quest-windows` counts how often one has ended
///     do point-at-mission ID       the viewer as a tutorial opens it
///     do quest-reward SID COUNT... a made-up quest is done, and offers this
///     do select-quest ID           the card that the two windows of cards open
///     do quest-bubbles             puts the wheel of quests on the screen, or refreshes it
void StartQuestWindows();
