/*
 * Parses the files one after another and merges their top-level sections into one tree, noting for
 * each row the file and the key it came from. Readers take sections from the tree by name, which
 * also marks those names as asked for. A mistake that they find has a path in the merged tree; it
 * is turned back into file, line and column by searching the kept text of that file. The order of
 * the files matters: the first one to bring a section fixes its kind, and the first one to bring a
 * row of an object keeps it.
 */
#include "gamedata/import/design_export.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/assets/data_file.h"
#include "engine/core/json_parts.h"

namespace {

using Path = std::vector<std::string>;

/// Splits a path such as "storage.101.Cost[2].Key" into its parts.
Path PartsOf(std::string_view path) {
    // Begins with one empty part, so that even an empty path gives a `parts[0]`. The example above
    // becomes storage, 101, Cost, 2, Key.
    Path parts(1);
    for (const char c : path) {
        if (c == ']') continue;
        if (c == '.' || c == '[')
            parts.emplace_back();
        else
            parts.back() += c;
    }
    return parts;
}

/// Returns where in the text the value at this path begins; if there is none, the last value on the way to it.
std::size_t PlaceOf(std::string_view text, const Path& path) {
    std::size_t place = 0;
    for (const std::string& part : path) {
        const std::vector<JsonPart> parts = JsonPartsOf(text, place);
        const auto found = std::ranges::find_if(parts, [&](const JsonPart& p) {
            // A part without key data is an element of a list and is matched by its position: "2"
            // finds the third one.
            return p.Key.data() ? p.Key == part : std::to_string(&p - parts.data()) == part;
        });
        // Stopping here keeps the place of the deepest value found, so that a missing member is
        // shown at the row that lacks it.
        if (found == parts.end()) break;
        place = found->Begin;
    }
    return place;
}

}  // namespace

DesignExport::File DesignExport::File::Read(const std::filesystem::path& path) {
    return {path.generic_string(), DataFile::Read(path).value_or("")};
}

std::vector<DesignExport::File> DesignExport::ReadFolder(const std::filesystem::path& folder) {
    std::vector<File> files;
    if (std::filesystem::exists(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file() && entry.path().extension() == ".json")
                files.push_back(File::Read(entry.path()));
    // The order of directory entries is unspecified. Without sorting, the file system would decide
    // which of two files keeps a row that both have.
    std::ranges::sort(files, {}, &File::Name);
    return files;
}

DesignExport::DesignExport(std::vector<File> files, std::vector<std::string>& errors) : _files(std::move(files)) {
    for (std::size_t i = 0; i < _files.size(); ++i) {
        try {
            Json tree = ParseJson(_files[i].Text);
            if (!tree.is_object()) throw JsonError("1:1: an object of sections is needed");
            for (auto& [section, value] : tree.items()) Join(i, section, std::move(value), errors);
        } catch (const JsonError& error) {
            errors.push_back(fmt::format("{}:{}", _files[i].Name, error.what()));
        }
    }
}

void DesignExport::Join(std::size_t file, const std::string& section, Json&& value, std::vector<std::string>& errors) {
    // Only the type is given, so a new section begins empty and its first file takes the same way
    // through the branches below as later ones.
    const auto [place, isNew] = _root.emplace(section, value.type());
    Json& all = *place;
    const auto note = [&](const std::string& row, std::string rowInFile) {
        return _origins.try_emplace({section, row}, Origin{file, std::move(rowInFile)}).second;
    };
    // The empty row stands for the section itself. `try_emplace` keeps the first file that brought
    // it, and `Complaint` falls back to it for unknown rows.
    note("", "");
    if (!isNew && (all.type() != value.type() || !all.is_structured())) {
        errors.push_back(fmt::format("{}: {}: {} has it already, and not as a list or object of rows like this one",
                                     _files[file].Name, section, _files[_origins.at({section, ""}).file].Name));
    } else if (all.is_array()) {
        for (std::size_t i = 0; i < value.size(); ++i) {
            // Must run before `push_back`, while the size is still the new row's number: after
            // three rows from earlier files, row 0 of this file is noted as "3" with origin "0".
            note(std::to_string(all.size()), std::to_string(i));
            all.push_back(std::move(value[i]));
        }
    } else if (all.is_object()) {
        for (auto& [row, content] : value.items()) {
            if (note(row, row))
                all[row] = std::move(content);
            else
                errors.push_back(fmt::format("{}: {}.{}: {} has it already", _files[file].Name, section, row,
                                             _files[_origins.at({section, row}).file].Name));
        }
    } else {
        all = std::move(value);
    }
}

const Json* DesignExport::Section(const std::string& name) const {
    // Noted even when no file brings the section. `UnreadSections` goes by these names, so it has
    // to be called after all reading.
    _asked.insert(name);
    const auto found = _root.find(name);
    return found == _root.end() ? nullptr : &*found;
}

std::vector<std::string> DesignExport::UnreadSections() const {
    std::vector<std::string> complaints;
    for (const auto& [name, rows] : _root.items())
        if (!_asked.contains(name)) complaints.push_back(Complaint(name, "nobody reads a section of this name"));
    return complaints;
}

std::string DesignExport::Complaint(std::string path, std::string_view complaint) const {
    // Moves the beginning of a `JsonError`'s complaint, the way from the record to the mistake, to the end of `path`.
    if (const auto end = complaint.find(": ");
        end != complaint.npos && complaint.substr(0, end).find(' ') == complaint.npos) {
        // "storage.101" with "devel.1: expected a number" becomes "storage.101.devel.1"; a way
        // that begins with "[2]" is added without a dot.
        path += (complaint[0] == '[' ? "" : ".") + std::string(complaint.substr(0, end));
        complaint.remove_prefix(end + 2);
    }
    Path parts = PartsOf(path);
    auto origin = parts.size() > 1 ? _origins.find({parts[0], parts[1]}) : _origins.end();
    if (origin == _origins.end()) origin = _origins.find({parts[0], ""});
    if (origin == _origins.end()) return fmt::format("{}: {}", path, complaint);
    // The text is searched with the row's number in its own file, while the message keeps the path
    // in the merged tree.
    if (parts.size() > 1 && !origin->second.row.empty()) parts[1] = origin->second.row;
    const File& file = _files[origin->second.file];
    const std::string_view before = std::string_view(file.Text).substr(0, PlaceOf(file.Text, parts));
    const auto line = std::count(before.begin(), before.end(), '\n') + 1;
    // On the first line `rfind` finds nothing, and npos + 1 wraps to 0, so the column counts from
    // the beginning of the text.
    const auto column = before.size() - (before.rfind('\n') + 1) + 1;
    return fmt::format("{}:{}:{}: {}: {}", file.Name, line, column, path, complaint);
}
