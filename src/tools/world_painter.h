#pragma once
#include <filesystem>

#include "gamedata/world/world_structure_model.h"

/// Paints the ground of a world into a file, as the game shows it: territories in colours, darker where nothing can be
/// built, with their outlines. Returns false when the file cannot be written.
bool PaintWorld(const WorldStructureDataItem& world, const std::filesystem::path& file);
