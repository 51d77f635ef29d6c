#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <optional>

#include "engine/core/log.h"
#include "gamedata/world/world_files.h"

// Where the map editor's files lie in the project's sources, and how it reads and writes a world's records there.

namespace MapEditorPaths {
using Path = std::filesystem::path;

/// The content folder of the project's sources. Throws `std::runtime_error` when the game was not told where it is.
Path Content();
Path WorldFolder(WorldName world);
/// A world's start save while it is being edited: a draft that version control ignores.
Path WorldSavePath(WorldName world);
/// The start save that new players get. Uploading the draft replaces it.
Path PublishedSavePath(WorldName world);
Path WorldCharacteristicPath(WorldName world);
/// Copies the published start save into the draft when the draft is missing or older. An older draft with other content
/// is kept beside the new one.
void RefreshDraft(WorldName world);
/// Throws `std::runtime_error` when others have published a newer start save, which saving or uploading the draft would
/// undo.
void CheckDraft(WorldName world);
/// Sets the draft's time to that of the file just published, so that the draft doesn't count as older.
void ConfirmDraft(WorldName world);

}  // namespace MapEditorPaths

/// Runs the work of an editor's button. A failure becomes a line of the log, which the editor shows.
void AttemptInEditor(const std::function<void()>& work);

/// The beginning of the log's lines that the map editor shows. Of all others, it shows only warnings and errors.
constexpr std::string_view EditorLineMark = "Map editor: ";
template <class... Args>
void TellInEditor(fmt::format_string<Args...> text, Args&&... args) {
    Log::Info("{}{}", EditorLineMark, fmt::format(text, std::forward<Args>(args)...));
}

/// Work that would be lost: the unsaved content of each file.
using UnsavedWork = std::map<std::filesystem::path, std::string>;

/// Remembers which file's content the editor holds, so that no save replaces a file that was not read, and nothing
/// replaces unsaved work.
class HeldFile {
public:
    bool Is(const std::filesystem::path& file) const { return _file == file; }
    void Hold(std::filesystem::path file, std::string content);
    /// Throws `std::runtime_error` when a save to `file` would lose something: it was not loaded, or others have
    /// changed it since. After others' changes, the next try goes through; `way` tells the developer how to see them
    /// first.
    void CheckSave(const std::filesystem::path& file, const char* way = "Load it");
    /// Adds the file's present content to the list of unsaved work, unless it has been saved.
    void AddTo(UnsavedWork& work, const std::string& content) const;

private:
    std::filesystem::path _file;
    std::optional<std::string> _onDisk;
    std::string _saved;
    int _saves = 0;  // tries to save so far; after each, `MayLose` warns anew
};

namespace MapEditorLoaderUnits {

struct LoadParams {
    WorldName CurrentWorldName = WorldName::Undefined;
};
/// Splits the text of a start save into its records, by their keys.
OrderedMap<std::string, JsonText> GetDict(std::string_view text);
/// Reads a world's characteristic (its camera and its bridge); all zero while there is no file of it. Throws
/// `std::runtime_error` when the world's start save is missing or damaged.
MapCharacteristic LoadUnitsFromFile(const LoadParams& params);
/// Called by the editor's button "Clear". Lets a frame pass, and changes nothing.
void ClearUnits();
/// Reads the draft of a world's start save. Empty when the draft is missing, or damaged, which is logged.
std::string ReadDraft(WorldName world);

}  // namespace MapEditorLoaderUnits

namespace MapEditorSaverUnits {

struct SaveParams {
    bool IsNeedSaveZone = false;
    WorldName CurrentWorldName = WorldName::Undefined;
    ::MapCharacteristic MapCharacteristic;
};
/// Returns the draft of a world's start save, with the units that stand on the map now.
OrderedMap<std::string, JsonText> StartSave(const SaveParams& params);
/// Writes a world's characteristic (its camera and its bridge), and puts the units on the map into the draft of its
/// start save.
void SaveWorldData(const SaveParams& params);

}  // namespace MapEditorSaverUnits
