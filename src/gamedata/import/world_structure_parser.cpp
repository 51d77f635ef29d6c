#include "gamedata/import/world_structure_parser.h"

#include <algorithm>

#include "gamedata/import/json_parser_helper.h"
#include "gamedata/world/territory_outline.h"

namespace {

/// Keeps what is there when there is no such file.
template <class T>
bool ReadFile(const std::filesystem::path& path, T& into) {
    if (!std::filesystem::exists(path)) return false;
    try {
        FromJson(DesignExport::File::Read(path).Text, into);
        return true;
    } catch (const JsonError& error) {
        throw std::runtime_error(path.generic_string() + ": " + error.what());
    }
}

/// By the sids of zones.
struct MapZoneParams {
    OrderedMap<int, ZoneCenterParams> CenterParams;
    OrderedMap<int, ZoneSoundParams> SoundParams;
    static void Describe(Fields<MapZoneParams>& f) {
        f("CenterParams", &MapZoneParams::CenterParams);
        f("SoundParams", &MapZoneParams::SoundParams);
    }
};

}  // namespace

WorldStructureDataItem WorldStructureParser::GetParsedData(const Json& land, const DesignExport& data) const {
    WorldStructureDataItem item;
    item.Id = JsonParserHelper::ParseInt(land, "_id");
    if (land.contains("update")) item.UpdateId = JsonParserHelper::parseString(land.at("update"), "admin");
    const Matrix walkable = ReadMatrix(item.Id, "Walkable"), territory = ReadMatrix(item.Id, "Territory");
    if (walkable.size != territory.size)
        throw std::runtime_error(Folder(item.Id).generic_string() + "/Matrices: the two have different sizes");
    RemapWorld(item, walkable, territory);
    MatchTerritory(item, data);
    ReadFile(Folder(item.Id) / "SpawnPointsParams.json", item.SpawnPointsData);
    if (MapCharacteristic characteristic; ReadFile(Folder(item.Id) / "WorldCharacteristic.json", characteristic))
        item.MapCharacteristic = characteristic;
    return item;
}

// The one member is named by the size: { "[48,48]": [1, 0, ...] }.
WorldStructureParser::Matrix WorldStructureParser::ReadMatrix(int world, const char* type) const {
    const std::filesystem::path path = Folder(world) / "Matrices" / (std::string(type) + ".json");
    const auto fail = [&](const std::string& what) { throw std::runtime_error(path.generic_string() + ": " + what); };
    OrderedMap<std::string, std::vector<int>> file;
    if (!ReadFile(path, file)) fail("this file is missing");
    if (file.IsEmpty()) fail("a member named by the size is needed");
    Matrix matrix;
    matrix.values = std::move(file.begin()->second);
    try {
        FromJson(std::string_view(file.begin()->first), matrix.size);
    } catch (const JsonError&) {
        fail("the member's name must be the size, such as \"[48,48]\"");
    }
    const Int2 size = matrix.size;
    if (size.x <= 0 || size.y <= 0 || size.x % 2 || size.y % 2) fail("width and height must be even");
    if (matrix.values.size() != std::size_t(size.x) * std::size_t(size.y))
        fail(fmt::format("{} x {} cells need {} numbers, not {}", size.x, size.y, size.x * size.y,
                         matrix.values.size()));
    for (const int value : matrix.values)
        if (value < 0 || value > 255) fail(fmt::format("{} is no number from 0 to 255", value));
    return matrix;
}

void WorldStructureParser::RemapWorld(WorldStructureDataItem& item, const Matrix& walkable, const Matrix& territory) {
    const Int2 size = walkable.size;
    item.SizeAssignment(size);
    const auto place = [&](int x, int y) { return std::size_t(x * size.y + y); };
    const auto isOpen = [&](int x, int y) { return territory.values[place(x, y)] && walkable.values[place(x, y)]; };
    OrderedMap<int, std::vector<Int2>> cells;  // by territory
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y < size.y; ++y) {
            const int id = territory.values[place(x, y)];
            if (id) cells[id].push_back({x, y});
            // Buildings cover whole blocks of 2 x 2 cells, so a block is open as a whole or not at all.
            const int left = x & ~1, top = y & ~1;
            const bool isWhole =
                isOpen(left, top) && isOpen(left + 1, top) && isOpen(left, top + 1) && isOpen(left + 1, top + 1);
            item.State.Set({std::int16_t(x), std::int16_t(y), std::uint8_t(id), isWhole});
        }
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
    ReadFile(Folder(item.Id) / "ZoneParams.json", zones);
    const Json* storage = data.Section("storage");
    if (!storage) return;
    for (const Json& entry : *storage) {
        if (!typeChecked(entry, "Zones") || !isEnabled(entry) || parseString(entry, "update") != item.UpdateId)
            continue;
        const auto territory =
            std::ranges::find(item.Territories, ParseInt(entry, "order"), &WorldStructureDataTerritory::OrderId);
        if (territory == item.Territories.end()) continue;
        territory->SecurityId = ParseInt(entry, "ID");
        if (const auto* center = zones.CenterParams.Find(territory->SecurityId)) territory->ZoneCenterParams = *center;
        if (const auto* sound = zones.SoundParams.Find(territory->SecurityId)) territory->ZoneSoundParams = *sound;
    }
}
