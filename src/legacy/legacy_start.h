#pragma once

/// Registers what the game keeps of its earlier versions, and these operations of it for test scripts (drives):
///
///     do older-window 78 Crafting 2     # opens the older building window, with a tab and a recipe if wanted
///     do older-step Craft               # shows in that window what a tutorial's step asks for
void StartLegacy();
