#pragma once
#include <filesystem>

#include "gamedata/world/world_structure_model.h"

/// Paints the ground of a world as the game shows it: territories in colours, darker where nothing can be built, with
/// the outlines that the game will draw around them. False when the file cannot be written.
bool PaintWorld(const WorldStructureDataItem& world, const std::filesystem::path& file);
