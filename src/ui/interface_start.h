#pragma once

/// Makes the game's interface ready, before the start scene is made: its windows and widgets for templates, the
/// pictures that all of them share, and what drives can do with windows.
void StartInterface();
