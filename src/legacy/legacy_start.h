#pragma once

/// Registers the windows and the tutorial that the game keeps from its earlier versions, and two commands for test
/// scripts:
///
///     do older-window 78 Crafting 2     # opens the older building window, with a tab and a recipe if wanted
///     do older-step Craft               # shows in that window what a tutorial's step asks for
void StartLegacy();
