#pragma once
#include <filesystem>

#include "gamedata/import/design_export.h"
#include "gamedata/world/world_files.h"

/// Makes the ground of a world out of the map editor's files and the designers' zones. Throws `std::runtime_error` that
/// names the broken file.
class WorldStructureParser {
public:
    /// `folder` holds a folder for each world, named by its number.
    explicit WorldStructureParser(std::filesystem::path folder) : _folder(std::move(folder)) {}

    bool HasWorld(const std::string& world) const { return !world.empty() && std::filesystem::exists(_folder / world); }
    /// Makes the ground of one world. `land` is its row in the section "lands".
    WorldStructureDataItem GetParsedData(const Json& land, const DesignExport& data) const;

private:
    std::filesystem::path Folder(int world) const { return _folder / std::to_string(world); }
    static void RemapWorld(WorldStructureDataItem& item, const MatrixContainer& walkable,
                           const MatrixContainer& territory);
    void MatchTerritory(WorldStructureDataItem& item, const DesignExport& data) const;

    std::filesystem::path _folder;
};
