#pragma once

/// Registers the quests' windows, and for drives:
///
///     do play-dialog ID            plays a dialog of the design; `get quest-windows` counts how often one has ended
///     do point-at-mission ID       the viewer as a tutorial opens it
void StartQuestWindows();
