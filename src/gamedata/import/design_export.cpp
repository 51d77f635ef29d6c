#include "gamedata/import/design_export.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>
#include <cstring>
#include <fstream>
#include <iterator>

namespace {

using Path = std::vector<std::string>;

/// "storage.101.Cost[2].Key" as its parts.
Path PartsOf(std::string_view path) {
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

/// Walks through a JSON text that is known to be right, which may hold comments.
class Scanner {
public:
    explicit Scanner(std::string_view text) : _text(text) { Skip(); }

    /// Where the value begins that the path leads to, or the last one on the way to it.
    std::size_t Find(const Path& path) {
        for (const std::string& part : path)
            if (!Enter(part)) break;
        return _at;
    }

private:
    /// Over spaces and comments.
    void Skip() {
        while (_at < _text.size()) {
            const std::string_view rest = _text.substr(_at);
            if (rest.starts_with("//"))
                _at = std::min(_text.find('\n', _at), _text.size());
            else if (rest.starts_with("/*"))
                _at = std::min(_text.find("*/", _at), _text.size() - 2) + 2;
            else if (std::isspace(static_cast<unsigned char>(rest[0])) || rest[0] == ',' || rest[0] == ':')
                ++_at;
            else
                break;
        }
    }
    std::string_view TakeText() {
        const std::size_t start = ++_at;
        while (_at < _text.size() && _text[_at] != '"') _at += _text[_at] == '\\' ? 2 : 1;
        const std::string_view text = _text.substr(start, _at - start);
        ++_at;
        Skip();
        return text;
    }
    void TakeValue() {
        int depth = 0;
        do {
            const char c = _text[_at];
            if (c == '"') {
                TakeText();
                continue;
            }
            const bool opens = c == '{' || c == '[', closes = c == '}' || c == ']';
            depth += opens - closes;
            ++_at;
            if (!opens && !closes)  // a number or a word goes up to what can follow one
                while (_at < _text.size() && !std::strchr(",]} \t\r\n/", _text[_at])) ++_at;
            Skip();
        } while (depth > 0 && _at < _text.size());
    }
    bool Enter(const std::string& part) {
        const std::size_t start = _at;
        const bool isList = _at < _text.size() && _text[_at] == '[';
        if (!isList && (_at >= _text.size() || _text[_at] != '{')) return false;
        ++_at;
        Skip();
        for (int index = 0; _at < _text.size() && _text[_at] != '}' && _text[_at] != ']'; ++index) {
            if (isList ? std::to_string(index) == part : TakeText() == part) return true;
            TakeValue();
        }
        _at = start;
        return false;
    }

    std::string_view _text;
    std::size_t _at = 0;
};

}  // namespace

DesignExport::File DesignExport::File::Read(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {path.generic_string(), {std::istreambuf_iterator<char>(file), {}}};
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
    const auto [place, isNew] = _root.emplace(section, value.type());
    Json& all = *place;
    const auto note = [&](const std::string& row, std::string rowInFile) {
        return _origins.try_emplace({section, row}, Origin{file, std::move(rowInFile)}).second;
    };
    note("", "");
    if (!isNew && (all.type() != value.type() || !all.is_structured())) {
        errors.push_back(fmt::format("{}: {}: {} has it already, and not as a list or object of rows like this one",
                                     _files[file].Name, section, _files[_origins.at({section, ""}).file].Name));
    } else if (all.is_array()) {
        for (std::size_t i = 0; i < value.size(); ++i) {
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
    const auto found = _root.find(name);
    return found == _root.end() ? nullptr : &*found;
}

std::string DesignExport::Complaint(std::string path, std::string_view complaint) const {
    // What reads records begins its complaint with the way from there.
    if (const auto end = complaint.find(": ");
        end != complaint.npos && complaint.substr(0, end).find(' ') == complaint.npos) {
        path += (complaint[0] == '[' ? "" : ".") + std::string(complaint.substr(0, end));
        complaint.remove_prefix(end + 2);
    }
    Path parts = PartsOf(path);
    auto origin = parts.size() > 1 ? _origins.find({parts[0], parts[1]}) : _origins.end();
    if (origin == _origins.end()) origin = _origins.find({parts[0], ""});
    if (origin == _origins.end()) return fmt::format("{}: {}", path, complaint);
    if (parts.size() > 1 && !origin->second.row.empty()) parts[1] = origin->second.row;
    const File& file = _files[origin->second.file];
    const std::string_view before = std::string_view(file.Text).substr(0, Scanner(file.Text).Find(parts));
    const auto line = std::count(before.begin(), before.end(), '\n') + 1;
    const auto column = before.size() - (before.rfind('\n') + 1) + 1;
    return fmt::format("{}:{}:{}: {}: {}", file.Name, line, column, path, complaint);
}
