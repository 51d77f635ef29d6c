/*
 * Keeps a world's start save and characteristic as files under the project's sources, and guards
 * both against lost work. Edits go into a draft: `RefreshDraft` brings in what others published,
 * `StartSave` merges the units on the map into the draft's records, and `SaveWorldData` writes the
 * result. `CheckDraft` belongs before an upload and `ConfirmDraft` after it, since both judge by
 * the files' times. `HeldFile` compares contents instead of times. Failures travel as exceptions
 * up to `AttemptInEditor`, which logs them.
 */
#include "tools/map_editor/map_editor_files.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>

#include "engine/assets/data_file.h"
#include "engine/core/text/numbers.h"
#include "foundation/scene/scene_navigator.h"
#include "save/save_system.h"
#include "server/configuration/tool_choice.h"
#include "units/units_manager.h"

namespace fs = std::filesystem;

namespace {

std::string ReadWhole(const fs::path& file) {
    const auto text = DataFile::Read(file);
    if (!text) throw std::runtime_error(file.generic_string() + ": this file is missing");
    return *text;
}

/// True unless the developer has changed the unit. Compares only what developers change, since the game completes the
/// rest as it plays.
bool IsAsItWas(const UnitData& unit, const UnitData& before) {
    const auto look = [](const UnitData& of) {
        return std::tuple(of.SId(), of.X(), of.Y(), of.CurrentRotation(), of.Level(), of.IsZoneOpen());
    };
    return look(unit) == look(before);
}

/// The units in a start save: a list of their ids, and a record for each.
class UnitRecords {
public:
    UnitRecords(OrderedMap<std::string, JsonText>& save, WorldName world)
        : _save(save), _stock(SaveKeys::World("UnitsManager", world)), _list(_stock + "_WorldUnit") {
        // A save may lack either record: the list of ids then begins empty, and so does the stock.
        if (const JsonText* ids = _save.Find(_list)) FromJson(ids->Text, _ids);
        if (const JsonText* stock = _save.Find(_stock)) _stored = ParseJson(stock->Text);
    }

    /// Puts the units of the map and the stock into the start save. Units that are in neither any more leave the save.
    /// Zones stay in the save as they are, unless `isNeedSaveZone` is set.
    void Take(const Units& units, bool isNeedSaveZone) {
        // The stock comes first, because `IsTaken` looks up its ids when new units get theirs.
        TakeStock();
        // Ids that leave the list here are free again for the new units below. An id without a
        // record counts as no zone, so it goes when its unit is gone.
        std::erase_if(_ids, [&](const std::string& id) {
            const bool isGone = !UnitsManager::IsExistInWorldById(Number(id)) && (isNeedSaveZone || !IsZone(id));
            if (isGone) _save.Remove(KeyOf(id));
            return isGone;
        });
        for (const UnitBase* unit : units)
            if (isNeedSaveZone || !unit->UnitData.ZoneOrder()) Take(*unit);
        // Written last, since both forms of `Take` below may add ids.
        _save[_list] = {ToJson(_ids)};
    }

private:
    /// Writes the stock into the start save: new players begin with what the developer leaves there.
    void TakeStock() {
        // This must be a copy, because the next line empties the record it is taken from.
        const Json before = _stored.value("StockUnit", Json::object());
        Json& stored = _stored["StockUnit"] = Json::object();
        for (const UnitData* unit : UnitsManager::GetStockUnits()) {
            const std::string id = std::to_string(unit->Id());
            const auto known = before.find(id);
            // An unchanged unit keeps its old record, so whatever else the game completed in the
            // unit since then doesn't reach the start save.
            const bool isKnown = known != before.end() && IsAsItWas(*unit, UnitData::Read(id, known->dump()));
            stored[id] = isKnown ? *known : ParseJson(unit->ToText());
        }
        // When every unit was unchanged and none came or went, the stock's record isn't touched at
        // all.
        if (stored != before) _save[_stock] = {_stored.dump()};
    }
    // A damaged id stops the whole save. Nothing has been written by then, since `SaveWorldData`
    // writes only after all records are put together.
    int Number(const std::string& id) const {
        const auto number = ParseNumber(id);
        if (!number) throw std::runtime_error(fmt::format("{}: \"{}\" is no unit's id", _list, id));
        return int(*number);
    }
    std::string KeyOf(const std::string& id) const { return _list + "_" + id; }
    bool IsZone(const std::string& id) const {
        const JsonText* record = _save.Find(KeyOf(id));
        return record && UnitData::Read(id, record->Text).ZoneOrder();
    }
    // An id below 1 marks a unit that has none yet. Others keep their id, and their record is
    // replaced only if the developer changed them.
    void Take(const UnitBase& unit) {
        if (unit.UnitData.Id() < 1) return TakeNew(unit);
        const std::string id = std::to_string(unit.UnitData.Id());
        if (std::ranges::find(_ids, id) == _ids.end()) _ids.push_back(id);
        // For an id that has no record yet, this creates an empty one, which must not be parsed:
        // hence the test for empty text comes first.
        JsonText& record = _save[KeyOf(id)];
        if (record.Text.empty() || !IsAsItWas(unit.UnitData, UnitData::Read(id, record.Text)))
            record.Text = unit.UnitData.ToText();
    }
    // Gives the id to the record only; the unit on the map stays as it is. At the next save no
    // unit is found under that id, so the record is dropped and a new one made, rather than a
    // second one added.
    void TakeNew(const UnitBase& unit) {
        // Zones get the lowest free ids, as they do in the game of a new player.
        int id = unit.UnitData.ZoneOrder() ? 1 : UnitsManagerSaveService::FirstEditorId;
        while (IsTaken(std::to_string(id))) ++id;
        Json record = ParseJson(unit.UnitData.ToText());
        record["Id"] = id;
        _ids.push_back(std::to_string(id));
        _save[KeyOf(_ids.back())] = {record.dump()};
    }
    // Units on the map and in the stock share one range of ids, so both are searched. The lookup
    // in the stock needs its key to exist, which `TakeStock` sees to.
    bool IsTaken(const std::string& id) const {
        return std::ranges::count(_ids, id) > 0 || _stored["StockUnit"].contains(id);
    }

    // The caller's records, changed in place. They must outlive this object.
    OrderedMap<std::string, JsonText>& _save;
    // `_stock` must stay declared before `_list`, which the constructor builds from it.
    std::string _stock, _list;
    std::vector<std::string> _ids;
    Json _stored = Json::object();  // the start save's record of the stock
};

}  // namespace

// ---- places

fs::path MapEditorPaths::Content() {
    // The other paths are all built on this one, so asking for any of them can throw as well.
    const fs::path sources = ToolChoice::Sources();
    if (sources.empty()) throw std::runtime_error("the game does not know where its sources lie: see --source");
    return sources;
}
// The folder is named by the world's number, so giving a `WorldName` another number would lead to
// another folder.
fs::path MapEditorPaths::WorldFolder(WorldName world) {
    return Content() / "worlds" / std::to_string(int(world));
}
fs::path MapEditorPaths::WorldSavePath(WorldName world) {
    return WorldFolder(world) / "Saves" / WorldFiles::StartSaveFile(world);
}
fs::path MapEditorPaths::PublishedSavePath(WorldName world) {
    return Content() / "saves" / WorldFiles::StartSaveFile(world);
}
fs::path MapEditorPaths::WorldCharacteristicPath(WorldName world) {
    return WorldFolder(world) / WorldFiles::CharacteristicFile;
}

namespace {
/// Keeps the developer's draft under a number when a colleague's newer, different start save is about to replace it.
void KeepBeside(const fs::path& draft, const std::string& newer) {
    // Compares the parsed records, so that a different layout of the text doesn't count as a
    // change. A draft that cannot be parsed counts as different, and is kept too.
    const auto own = DataFile::Read(draft);
    if (!own || Json::parse(*own, nullptr, false) == Json::parse(newer, nullptr, false)) return;
    fs::path kept;
    // Takes the first free number: beside `a.json` and `a.1.json`, the draft becomes `a.2.json`.
    // The test for an empty path lets the loop begin.
    for (int number = 1; kept.empty() || fs::exists(kept); ++number)
        kept = draft.parent_path() / fmt::format("{}.{}.json", draft.stem().string(), number);
    fs::rename(draft, kept);
    Log::Warning("The published start save is newer than your draft, which is kept as {}", kept.generic_string());
}
}  // namespace

void MapEditorPaths::RefreshDraft(WorldName world) {
    const fs::path published = PublishedSavePath(world), draft = WorldSavePath(world);
    if (!fs::exists(published)) return;
    // Equal times count as up to date. `ConfirmDraft` relies on this.
    if (fs::exists(draft) && fs::last_write_time(draft) >= fs::last_write_time(published)) return;
    // Read before anything is moved, so that a failure here leaves the draft in its place.
    const std::string text = ReadWhole(published);
    fs::create_directories(draft.parent_path());
    // Must come before `Replace`, which would overwrite the developer's own draft.
    KeepBeside(draft, text);
    if (!DataFile::Replace(draft, text)) throw std::runtime_error(draft.generic_string() + ": cannot be written");
}

void MapEditorPaths::CheckDraft(WorldName world) {
    const fs::path published = PublishedSavePath(world), draft = WorldSavePath(world);
    // If either file is missing there is nothing to compare, and the check passes.
    if (fs::exists(published) && fs::exists(draft) && fs::last_write_time(draft) < fs::last_write_time(published))
        throw std::runtime_error("Others have published a newer start save: load the data, and go there to see it");
}

void MapEditorPaths::ConfirmDraft(WorldName world) {
    const fs::path published = PublishedSavePath(world);
    // Publishing writes its file after the draft was saved. With a draft of 10:00 and a published
    // file of 10:05, `CheckDraft` would take the developer's own upload for the work of others.
    if (fs::exists(published)) fs::last_write_time(WorldSavePath(world), fs::last_write_time(published));
}

void AttemptInEditor(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& error) {
        // The message is passed as an argument, since braces in it would otherwise be read as a
        // format.
        Log::Error("{}", error.what());
    }
}

// Needed after each save as well as after loading. Otherwise `_onDisk` still has the content from
// before the save, and the next `CheckSave` takes the editor's own change for that of others.
void HeldFile::Hold(fs::path file, std::string content) {
    _file = std::move(file);
    _onDisk = DataFile::Read(_file);
    _saved = std::move(content);
}
// The number of tries is part of the text, so the same unsaved content gives a different entry
// after another try to save.
void HeldFile::AddTo(UnsavedWork& work, const std::string& content) const {
    if (!_file.empty() && content != _saved) work[_file] = fmt::format("{} {}", _saves, content);
}
void HeldFile::CheckSave(const fs::path& file, const char* way) {
    ++_saves;
    // While no file is held, one that doesn't exist yet can be taken on, since nothing can be
    // lost.
    if (_file.empty() && !fs::exists(file)) _file = file;
    if (!Is(file))
        throw std::runtime_error(file.generic_string() + " was not loaded and stays as it is: load it first");
    const auto onDisk = DataFile::Read(file);
    // Stores the present content even when it throws, which is why the second try goes through. A
    // file that others deleted counts as changed too.
    if (std::exchange(_onDisk, onDisk) != onDisk)
        throw std::runtime_error(
            fmt::format("{} has been changed by others. {}, or save again to replace it", file.generic_string(), way));
}

// ---- a world's characteristic and start save

OrderedMap<std::string, JsonText> MapEditorLoaderUnits::GetDict(std::string_view text) {
    const Json save = ParseJson(text);
    if (!save.is_object()) throw JsonError("a start save is an object of records");
    OrderedMap<std::string, JsonText> records;
    // Each record stays text, so that only those which are needed get parsed later.
    for (const auto& [key, record] : save.items()) records[key] = {record.dump()};
    return records;
}

namespace {
OrderedMap<std::string, JsonText> ReadStartSave(const fs::path& file) {
    const std::string text = ReadWhole(file);
    try {
        return MapEditorLoaderUnits::GetDict(text);
    } catch (const JsonError& error) {
        // The parser's message doesn't say which file is damaged, so the name is put before it.
        throw std::runtime_error(file.generic_string() + ": " + error.what());
    }
}
}  // namespace

MapCharacteristic MapEditorLoaderUnits::LoadUnitsFromFile(const LoadParams& params) {
    ReadStartSave(MapEditorPaths::WorldSavePath(params.CurrentWorldName));  // throws now if the start save is damaged
    MapCharacteristic characteristic;
    WorldFiles::Read(MapEditorPaths::WorldCharacteristicPath(params.CurrentWorldName), characteristic);
    return characteristic;
}

namespace {
Routine OneEditorFrame() {
    co_await NextFrame();
}
}  // namespace
void MapEditorLoaderUnits::ClearUnits() {
    SceneNavigator::StartCoroutine(OneEditorFrame());
}

std::string MapEditorLoaderUnits::ReadDraft(WorldName world) {
    std::string draft;
    AttemptInEditor([&] {
        MapEditorPaths::RefreshDraft(world);
        const fs::path file = MapEditorPaths::WorldSavePath(world);
        // Assigned only once the whole file has been read and split, so a failure before that
        // leaves the result empty.
        if (fs::exists(file)) draft = ToJson(ReadStartSave(file));
    });
    return draft;
}

OrderedMap<std::string, JsonText> MapEditorSaverUnits::StartSave(const SaveParams& params) {
    // Begins with the draft on disk, so records that have nothing to do with units are carried
    // over. Nothing is written here.
    auto save = ReadStartSave(MapEditorPaths::WorldSavePath(params.CurrentWorldName));
    UnitRecords(save, params.CurrentWorldName).Take(UnitsManager::GetMany.All(), params.IsNeedSaveZone);
    return save;
}

void MapEditorSaverUnits::SaveWorldData(const SaveParams& params) {
    // The whole save is built before the first write: if a record is damaged, both files stay as
    // they were.
    const Json save = ParseJson(ToJson(StartSave(params)));
    WorldFiles::Write(MapEditorPaths::WorldCharacteristicPath(params.CurrentWorldName), params.MapCharacteristic);
    WorldFiles::Write(MapEditorPaths::WorldSavePath(params.CurrentWorldName), save, 1);
}
