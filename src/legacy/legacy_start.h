#pragma once

/// Registers what the game keeps of its earlier versions, and what drives can do with it:
///
///     do older-window 78 Crafting 2     # opens the older building window, with a tab and a recipe if wanted
///     do older-step Craft               # what a tutorial's step asks of it
void StartLegacy();
