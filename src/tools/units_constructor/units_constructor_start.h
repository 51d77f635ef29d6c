#pragma once

/// Registers what the scene of the units constructor is made of.
void StartUnitsConstructor();
/// Puts that scene in the game's place. No manager of the game is loaded.
void OpenUnitsConstructor();
