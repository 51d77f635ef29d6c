#include "gamedata/world/world_files.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/data_file.h"

namespace {

/// Writes a number as people do: 6 and not 6.0.
std::string NumberText(const Json& value) {
    std::string text = value.dump();
    if (value.is_number_float() && text.ends_with(".0")) text.resize(text.size() - 2);
    return text;
}

class Layout {
public:
    explicit Layout(int depth) : _depth(depth) {}
    std::string Take() { return std::move(_text) + "\n"; }

    void Add(const Json& value, int level = 0) {
        if (!value.is_structured()) {
            _text += NumberText(value);
            return;
        }
        const bool isObject = value.is_object(), isOpen = level < _depth && !value.empty();
        _text += isObject ? '{' : '[';
        bool isFirst = true;
        for (const auto& [key, part] : value.items()) {
            if (!std::exchange(isFirst, false)) _text += isOpen ? "," : ", ";
            if (isOpen) BeginLine(level + 1);
            if (isObject) _text += Json(key).dump() + ": ";
            Add(part, level + 1);
        }
        if (isOpen) BeginLine(level);
        _text += isObject ? '}' : ']';
    }

private:
    void BeginLine(int level) { (_text += '\n').append(std::size_t(level) * 4, ' '); }
    int _depth;
    std::string _text;
};

[[noreturn]] void Fail(const WorldFiles::Path& file, const std::string& what) {
    throw std::runtime_error(file.generic_string() + ": " + what);
}

void WriteText(const WorldFiles::Path& file, std::string_view text) {
    std::error_code error;
    std::filesystem::create_directories(file.parent_path(), error);
    if (error || !DataFile::Replace(file, text)) Fail(file, "cannot be written");
}

}  // namespace

void MatrixContainer::Check() const {
    if (Size.x <= 0 || Size.y <= 0 || Size.x % 2 || Size.y % 2)
        throw std::runtime_error("width and height must be even");
    if (std::max(Size.x, Size.y) > LargestSide)
        throw std::runtime_error(fmt::format("no side may be longer than {}", LargestSide));
    if (LinearMatrix.size() != std::size_t(Size.x) * std::size_t(Size.y))
        throw std::runtime_error(
            fmt::format("{} x {} cells need {} numbers, not {}", Size.x, Size.y, Size.x * Size.y, LinearMatrix.size()));
    for (const int value : LinearMatrix)
        if (value < 0 || value > LargestValue)
            throw std::runtime_error(fmt::format("{} is no number from 0 to {}", value, LargestValue));
}

bool WorldFiles::Read(const Path& file, Slot into) {
    const auto text = DataFile::Read(file);
    if (!text) return false;
    try {
        ReadJson(std::string_view(*text), into);
        return true;
    } catch (const JsonError& error) {
        Fail(file, error.what());
    }
}

void WorldFiles::Write(const Path& file, const Json& tree, int depth) {
    Layout layout(depth);
    layout.Add(tree);
    WriteText(file, layout.Take());
}

MatrixContainer WorldFiles::GetContainer(std::string_view text) {
    OrderedMap<std::string, std::vector<int>> members;
    FromJson(text, members);
    if (members.IsEmpty()) throw std::runtime_error("a member named by the size is needed");
    MatrixContainer matrix;
    matrix.LinearMatrix = std::move(members.begin()->second);
    try {
        FromJson(std::string_view(members.begin()->first), matrix.Size);
    } catch (const JsonError&) {
        throw std::runtime_error("the member's name must be the size, such as \"[48,48]\"");
    }
    matrix.Check();
    return matrix;
}

MatrixContainer WorldFiles::ReadMatrix(const Path& file) {
    const auto text = DataFile::Read(file);
    if (!text) Fail(file, "this file is missing");
    try {
        return GetContainer(*text);
    } catch (const std::runtime_error& error) {
        Fail(file, error.what());
    }
}

void WorldFiles::WriteMatrix(const Path& file, const MatrixContainer& matrix) {
    try {
        matrix.Check();
    } catch (const std::runtime_error& error) {
        Fail(file, error.what());
    }
    std::string text = fmt::format("{{ \"[{},{}]\": [\n", matrix.Size.x, matrix.Size.y);
    for (int x = 0; x < matrix.Size.x; ++x) {
        text += "  ";
        for (int y = 0; y < matrix.Size.y; ++y) {
            text += std::to_string(matrix[{x, y}]);
            if (y + 1 < matrix.Size.y) text += ',';
        }
        text += x + 1 < matrix.Size.x ? ",\n" : "\n";
    }
    WriteText(file, text + "] }\n");
}
