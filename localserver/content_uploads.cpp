/*
 * Decides whether an uploaded file is accepted and where it is stored, and puts the units of
 * stored start saves in order. Both tasks find their file through `PlaceOf`, which knows a fixed
 * set of folders and names. An upload passes the checks of key, place, checksum and content before
 * it replaces a file. Sorting works on the text itself instead of writing the JSON anew, so that a
 * sorted save differs from the old one only in the order of its parts.
 */
#include "localserver/content_uploads.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/assets/data_file.h"
#include "engine/core/codec.h"
#include "engine/core/json_parts.h"
#include "gamedata/world_name.h"

namespace {

constexpr const char *Taken = "Uploaded", *Cancelled = "Cancel", *Damaged = "HashNotEquals";
constexpr const char *WorldFolder = "app/data/jsonWorldData/", *UserFolder = "app/data/jsonUserData/";

// The name has to match in full. The world `Undefined` is left out, or a save for it would be
// accepted too.
bool IsStartSave(const std::string& name) {
    return std::ranges::any_of(NamesOf<WorldName>(), [&](const auto& world) {
        return world.second != WorldName::Undefined && name == fmt::format("WorldSaveData_{}.json", world.first);
    });
}

bool IsObject(const std::string& text) {
    try {
        return ParseJson(text).is_object();
    } catch (const JsonError&) {
        return false;
    }
}

/// A numbered piece of a start save (with which new players begin in a world): a unit's record, or its id in the list
/// of all units.
struct NumberedPart {
    // The range of the part in the save's text, with `End` just behind its last character.
    std::size_t Begin, End;
    std::string_view Collection;  // "UnitsManager_Brannock_WorldUnit_" of "UnitsManager_Brannock_WorldUnit_12"
    long Id;
};
// Splits a name behind its last underscore. Returns nothing unless all the rest is a number, as in
// "WorldUnit_12b".
std::optional<NumberedPart> ReadNumber(std::string_view name, std::size_t begin, std::size_t end) {
    const std::size_t digits = name.rfind('_') + 1;  // npos + 1 is 0
    long id = 0;
    const char* last = name.data() + name.size();
    // With no text behind the underscore, `from_chars` would stop at once, which is also the end,
    // so this case is ruled out first.
    if (digits == name.size() || std::from_chars(name.data() + digits, last, id).ptr != last) return std::nullopt;
    return NumberedPart{begin, end, name.substr(0, digits), id};
}

/// Returns a start save's text with its units and their ids sorted. Each part takes another one's place, so that all
/// text between them stays.
std::string InOrder(const std::string& text, const std::vector<NumberedPart>& places) {
    // The places must be in the order of the text and must not overlap, since the loop below
    // copies the gaps between them. For the ids 10, 9 and 11 the first place gets 9 and the second
    // 10, while the commas stay. Equal ids keep their order.
    std::vector<NumberedPart> sorted = places;
    std::ranges::stable_sort(sorted, {}, [](const NumberedPart& part) { return std::pair(part.Collection, part.Id); });
    std::string result;
    std::size_t copied = 0;
    for (std::size_t i = 0; i < places.size(); ++i) {
        result.append(text, copied, places[i].Begin - copied);
        result.append(text, sorted[i].Begin, sorted[i].End - sorted[i].Begin);
        copied = places[i].End;
    }
    return result.append(text, copied);
}

std::string WithUnitsInOrder(const std::string& save) {
    std::vector<NumberedPart> ids, units;
    for (const JsonPart& member : JsonPartsOf(save)) {
        // The key is a view into the save, so the distance of the pointers is its position. One
        // less takes in the opening quote, and the unit moves together with its key.
        const std::size_t quote = std::size_t(member.Key.data() - save.data()) - 1;
        if (const auto unit = ReadNumber(member.Key, quote, member.End)) units.push_back(*unit);
        if (!member.Key.ends_with("Unit")) continue;
        for (const JsonPart& id : JsonPartsOf(save, member.Begin)) {
            const std::string_view quoted = id.In(save);
            if (!quoted.starts_with('"')) continue;
            if (auto part = ReadNumber(quoted.substr(1, quoted.size() - 2), id.Begin, id.End)) {
                // Groups the id by the list that holds it, not by the prefix of the id itself.
                part->Collection = member.Key;
                ids.push_back(*part);
            }
        }
    }
    // The list of ids is as long after the sorting as before, so the units behind it keep their places in the text.
    const std::string listed = InOrder(save, ids);
    return InOrder(listed, units);
}

}  // namespace

// Compares the name with whole known names before it becomes part of a path, so it cannot lead to
// another folder.
std::filesystem::path ContentUploads::PlaceOf(const std::string& folder, const std::string& name) const {
    if (folder == WorldFolder && IsStartSave(name)) return _sources / "saves" / name;
    if (folder == UserFolder && (name == "_UserSave.json" || name == "_TutUserSave.json")) return _data / name;
    return {};
}

std::string ContentUploads::Take(const Upload& upload) const {
    if (_key.empty() || _sources.empty() || upload.Key != _key || upload.Type != "Upload") return Cancelled;
    const std::filesystem::path place = PlaceOf(upload.Folder, upload.Name);
    if (place.empty()) return Cancelled;
    if (Md5(upload.Bytes) != upload.Md5) return Damaged;
    // Only start saves have to be a JSON object. A test player's records are stored as they come.
    if (upload.Folder == WorldFolder && !IsObject(upload.Bytes)) return Cancelled;
    return DataFile::Replace(place, upload.Bytes) ? Taken : Cancelled;
}

std::string ContentUploads::Sort(const std::string& fileName) const {
    if (_sources.empty() || !IsStartSave(fileName)) return Cancelled;
    const std::filesystem::path place = PlaceOf(WorldFolder, fileName);
    const std::string save = DataFile::Read(place).value_or("");
    if (!IsObject(save)) return Cancelled;
    const std::string sorted = WithUnitsInOrder(save);
    // A save that is in order already counts as sorted and is not written again.
    return sorted == save || DataFile::Replace(place, sorted) ? "Sorted" : Cancelled;
}
