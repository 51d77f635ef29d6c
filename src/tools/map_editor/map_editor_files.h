#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>

#include "engine/core/log.h"
#include "gamedata/world/world_files.h"

// Where the map editor's files lie in the sources, and how the world's records come from there and go back.

namespace MapEditorPaths {
using Path = std::filesystem::path;

/// The sources' content folder. Throws `std::runtime_error` when the game was not told of any.
Path Content();
/// The folder of a world.
Path WorldFolder(WorldName world);
/// The world's start save while it is being edited: a draft that version control ignores.
Path WorldSavePath(WorldName world);
/// The start save that new players get, to which an upload turns the draft.
Path PublishedSavePath(WorldName world);
Path WorldCharacteristicPath(WorldName world);
/// Takes the published start save as the draft when there is none, or an older one, which is kept beside it when it is
/// another.
void RefreshDraft(WorldName world);
/// Throws `std::runtime_error` when others have published a newer one since: a save or upload would take it back.
void CheckDraft(WorldName world);
/// The draft has been published, so it is not older.
void ConfirmDraft(WorldName world);

}  // namespace MapEditorPaths

/// What buttons of the editor do: a failure becomes a line of the log, which the editor shows.
void AttemptInEditor(const std::function<void()>& work);

/// The editor shows these lines of the log, its warnings and errors, and nothing else that the game writes there.
constexpr std::string_view EditorLineMark = "Map editor: ";
template <class... Args>
void TellInEditor(fmt::format_string<Args...> text, Args&&... args) {
    Log::Info("{}{}", EditorLineMark, fmt::format(text, std::forward<Args>(args)...));
}

/// What would be lost, by the files that have not got it.
using UnsavedWork = std::map<std::filesystem::path, std::string>;

/// Knows which file the editor holds the content of, so that no save replaces a file that was not read, and nothing
/// takes the place of work that was not saved.
class HeldFile {
public:
    bool Is(const std::filesystem::path& file) const { return _file == file; }
    /// It has just been read or written, with this content.
    void Hold(std::filesystem::path file, std::string content);
    /// Throws `std::runtime_error` when a save there would lose something. Where that has been written by others since
    /// it was read, the next save goes on; `way` is how to see what they have done.
    void CheckSave(const std::filesystem::path& file, const char* way = "Load it");
    /// Adds the content if it is not saved.
    void AddTo(UnsavedWork& work, const std::string& content) const;

private:
    std::filesystem::path _file;
    std::optional<std::string> _onDisk;
    std::string _saved;
    int _saves = 0;  // that were tried: whoever wants to save does not insist on losing it
};

namespace MapEditorLoaderUnits {

struct LoadParams {
    WorldName CurrentWorldName = WorldName::Undefined;
};
/// The records of a start save by their keys.
OrderedMap<std::string, JsonText> GetDict(std::string_view text);
/// The characteristic of a world that has a start save; all zero while it has none of its own.
MapCharacteristic LoadUnitsFromFile(const LoadParams& params);
/// Lets a frame pass.
void ClearUnits();
/// With what the editor's world begins: the draft of its start save. Empty, and logged, when that is damaged.
std::string ReadDraft(WorldName world);

}  // namespace MapEditorLoaderUnits

namespace MapEditorSaverUnits {

struct SaveParams {
    bool IsNeedSaveZone = false;
    WorldName CurrentWorldName = WorldName::Undefined;
    ::MapCharacteristic MapCharacteristic;
};
/// The draft of the start save with the units that stand on the map now.
OrderedMap<std::string, JsonText> StartSave(const SaveParams& params);
/// Writes the characteristic, and the units that stand on the map into the draft of the start save.
void SaveWorldData(const SaveParams& params);

}  // namespace MapEditorSaverUnits
