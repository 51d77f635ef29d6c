#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>

#include "gamedata/world/world_structure_model.h"
#include "gamedata/world_name.h"

// The sources of the worlds' maps: a folder for each world, named by its number. The map editor writes them, and the
// content build makes the game's worlds of them.

/// What a matrix tells about each cell: whether the ground is usable, or the `order` of its zone.
enum class MatrixType { Walkable = 0, Territory = 1 };
inline auto Names(MatrixType) {
    using enum MatrixType;
    return EnumNames<MatrixType>{{"Walkable", Walkable}, {"Territory", Territory}};
}

/// One number for each cell of a world.
struct MatrixContainer {
    static constexpr int LargestSide = 1024;  // larger worlds would be too much for a phone
    static constexpr int LargestValue = 255;  // a cell keeps its value in a byte

    std::vector<int> LinearMatrix;  // column by column
    Int2 Size{0, 0};

    MatrixContainer() = default;
    /// Makes a matrix of zeros.
    explicit MatrixContainer(Int2 size) : LinearMatrix(std::size_t(size.x) * std::size_t(size.y)), Size(size) {}
    bool Contains(Int2 cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < Size.x && cell.y < Size.y; }
    int& operator[](Int2 cell) { return LinearMatrix[Place(cell)]; }
    int operator[](Int2 cell) const { return LinearMatrix[Place(cell)]; }

    /// Throws `std::runtime_error` unless a world can be made of this matrix.
    void Check() const;

private:
    std::size_t Place(Int2 cell) const { return std::size_t(cell.x) * std::size_t(Size.y) + std::size_t(cell.y); }
};

/// What the map editor stores about zones, by their sids.
struct MapZoneParams {
    OrderedMap<int, ZoneCenterParams> CenterParams;
    OrderedMap<int, ZoneSoundParams> SoundParams;
    static void Describe(auto& f) {
        f("CenterParams", &MapZoneParams::CenterParams);
        f("SoundParams", &MapZoneParams::SoundParams);
    }
};

/// Reads and writes the files of a world's map. Throws `std::runtime_error` with the file's name; a failed or
/// interrupted write leaves the old file.
namespace WorldFiles {

using Path = std::filesystem::path;

// ---- the files' places inside of a world's folder
inline Path MatrixFile(MatrixType type) {
    return Path("Matrices") / (std::string(NameOf(type)) + ".json");
}
constexpr const char* CharacteristicFile = "WorldCharacteristic.json";
constexpr const char* ZoneParamsFile = "ZoneParams.json";
constexpr const char* SpawnPointsFile = "SpawnPointsParams.json";
/// Names the start save of a world, with which a new player begins there. The name is the same in the world's own
/// folder and in that of all start saves.
inline std::string StartSaveFile(WorldName world) {
    return fmt::format("WorldSaveData_{}.json", NameOf(world));
}

// ---- files with a `MapCharacteristic`, `MapZoneParams`, `SpawnPointsData` or JSON tree
/// Reads a record from its file. Without such a file, returns false and leaves the record as it is.
bool Read(const Path& file, Slot into);
template <class T>
bool Read(const Path& file, T& into) {
    return Read(file, Slot{&TypeOf<T>(), &into, 0});
}
/// Writes a JSON tree. Members down to `depth` stand on lines of their own, so that a small change stays small in
/// version control.
void Write(const Path& file, const Json& tree, int depth);
template <Described T>
void Write(const Path& file, const T& record) {
    // Gives each entry of the record's lists and tables a line of its own. `MapCharacteristic` has none, so only its
    // members get lines.
    Write(file, ParseJson(ToJson(record)), std::same_as<T, MapCharacteristic> ? 1 : 2);
}

/// Reads a matrix from the text of its file: { "[48,48]": [1, 0, ...] }, with the world's size as the key.
MatrixContainer GetContainer(std::string_view text);
MatrixContainer ReadMatrix(const Path& file);
void WriteMatrix(const Path& file, const MatrixContainer& matrix);

}  // namespace WorldFiles
