/*
 * Builds the ground of a world from its walkable and territory matrices, then ties the territories
 * to the designers' zones. RemapWorld has to run before MatchTerritory, which looks up the
 * territories that it creates, and the item's UpdateId must be set by then as well. Spawn points
 * and map characteristics are read from the same world folder.
 */
#include "gamedata/import/world_structure_parser.h"

#include <algorithm>

#include "gamedata/import/json_parser_helper.h"
#include "gamedata/world/territory_outline.h"

WorldStructureDataItem WorldStructureParser::GetParsedData(const Json& land, const DesignExport& data) const {
    WorldStructureDataItem item;
    item.Id = JsonParserHelper::ParseInt(land, "_id");
    if (land.contains("update")) item.UpdateId = JsonParserHelper::parseString(land.at("update"), "admin");
    const auto read = [&](MatrixType type) {
        return WorldFiles::ReadMatrix(Folder(item.Id) / WorldFiles::MatrixFile(type));
    };
    const MatrixContainer walkable = read(MatrixType::Walkable), territory = read(MatrixType::Territory);
    // RemapWorld walks both matrices with the size of the walkable one, so they must agree.
    if (walkable.Size != territory.Size)
        throw std::runtime_error(Folder(item.Id).generic_string() + "/Matrices: the two have different sizes");
    RemapWorld(item, walkable, territory);
    MatchTerritory(item, data);
    WorldFiles::Read(Folder(item.Id) / WorldFiles::SpawnPointsFile, item.SpawnPointsData);
    if (MapCharacteristic characteristic;
        WorldFiles::Read(Folder(item.Id) / WorldFiles::CharacteristicFile, characteristic))
        item.MapCharacteristic = characteristic;
    return item;
}

void WorldStructureParser::RemapWorld(WorldStructureDataItem& item, const MatrixContainer& walkable,
                                      const MatrixContainer& territory) {
    const Int2 size = walkable.Size;
    item.SizeAssignment(size);
    const auto isOpen = [&](int x, int y) { return territory[{x, y}] && walkable[{x, y}]; };
    OrderedMap<int, std::vector<Int2>> cells;  // by territory
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y) {
            const int id = territory[{x, y}];
            // Cells with id 0 belong to no territory. They still get a state below, but are never
            // usable.
            if (id) cells[id].push_back({x, y});
            // Buildings cover whole blocks of 2 x 2 cells, so a cell can be used only if its whole block can.
            const int left = x & ~1, top = y & ~1;
            // Clearing the lowest bit gives the block's corner: cell (5, 2) belongs to the block
            // from (4, 2) to (5, 3). One closed cell makes all four unusable.
            const bool isWhole =
                isOpen(left, top) && isOpen(left + 1, top) && isOpen(left, top + 1) && isOpen(left + 1, top + 1);
            item.State.Set({std::int16_t(x), std::int16_t(y), std::uint8_t(id), isWhole});
        }
    // Runs after the loop over the cells because the outline is worked out from item.State, which
    // has to be filled for the whole map first.
    for (const auto& [id, own] : cells) {
        WorldStructureDataTerritory& one = item.Territories.emplace_back();
        one.OrderId = id;
        one.Size = int(own.size());
        one.KeyPoints = TerritoryOutline::Of(own, item.State, size);
    }
}

void WorldStructureParser::MatchTerritory(WorldStructureDataItem& item, const DesignExport& data) const {
    using namespace JsonParserHelper;
    MapZoneParams zones;
    WorldFiles::Read(Folder(item.Id) / WorldFiles::ZoneParamsFile, zones);
    const Json* storage = data.Section("storage");
    if (!storage) return;
    for (const Json& entry : *storage) {
        if (!typeChecked(entry, "Zones") || !isEnabled(entry) || parseString(entry, "update") != item.UpdateId)
            continue;
        // A zone's "order" is the territory's number in the matrix, while its "ID" is the key for
        // the editor's parameters. A zone with order 3 and ID 812 gives territory 3 the SecurityId
        // 812, and its center and sound are looked up under 812. Zones whose order has no cells on
        // the map are passed over.
        const auto territory =
            std::ranges::find(item.Territories, ParseInt(entry, "order"), &WorldStructureDataTerritory::OrderId);
        if (territory == item.Territories.end()) continue;
        territory->SecurityId = ParseInt(entry, "ID");
        if (const auto* center = zones.CenterParams.Find(territory->SecurityId)) territory->ZoneCenterParams = *center;
        if (const auto* sound = zones.SoundParams.Find(territory->SecurityId)) territory->ZoneSoundParams = *sound;
    }
}
