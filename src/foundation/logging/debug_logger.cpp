/*
 * Turns a warning or error into one coloured line that names its source, and passes it to `Log`.
 * `Warning` and `Error` in the header collect the owner's type and the place of the call; `Write`
 * then filters by priority, demangles the type, cuts the method's name out of the signature and
 * looks up the colour. An error that the filter drops still reaches `LogBook`.
 */
#include "foundation/logging/debug_logger.h"

#include <cxxabi.h>

#include <cstdlib>
#include <iterator>
#include <memory>

#include "engine/core/log_book.h"

namespace {

// Indexed by the value of a `LogColor`, so the order must be that of the enum: a colour added
// there needs its text at the same place here.
constexpr const char* Colors[] = {
    "#00ffffff", "#000000ff", "#0000ffff", "#a52a2aff", "#ff00ffff", "#808000ff", "#ffa500ff", "#ff0000ff", "#c0c0c0ff",
    "#ffffffff", "#ffff00ff", "#FFFAFA",   "#F8F8FFFF", "#F5F5F5FF", "#DCDCDCFF", "#FFFAF0FF", "#FDF5E6FF", "#FAF0E6FF",
    "#FAEBD7FF", "#FFEFD5FF", "#FFEBCDFF", "#FFE4C4FF", "#FFDAB9FF", "#FFDEADFF", "#FFE4B5FF", "#FFF8DCFF", "#FFFFF0FF",
    "#FFFACDFF", "#FFF5EEFF", "#F0FFF0FF", "#F5FFFAFF", "#F0FFFFFF", "#F0F8FFFF", "#E6E6FAFF", "#FFF0F5FF", "#FFE4E1FF",
    "#2F4F4FFF", "#696969FF", "#708090FF", "#778899FF", "#BEBEBEFF", "#D3D3D3FF", "#191970FF", "#000080FF", "#6495EDFF",
    "#483D8BFF", "#6A5ACDFF", "#7B68EEFF", "#8470FFFF", "#0000CDFF", "#4169E1FF", "#1E90FFFF", "#00BFFFFF", "#87CEEBFF",
    "#87CEFAFF", "#4682B4FF", "#B0C4DEFF", "#ADD8E6FF", "#B0E0E6FF", "#AFEEEEFF", "#00CED1FF", "#48D1CCFF", "#40E0D0FF",
    "#00FFFFFF", "#E0FFFFFF", "#5F9EA0FF", "#66CDAAFF", "#7FFFD4FF", "#006400FF", "#556B2FFF", "#8FBC8FFF", "#2E8B57FF",
    "#3CB371FF", "#20B2AAFF", "#98FB98FF", "#00FF7FFF", "#7CFC00FF", "#00FF00FF", "#7FFF00FF", "#00FA9AFF", "#ADFF2FFF",
    "#32CD32FF", "#9ACD32FF", "#228B22FF", "#6B8E23FF", "#BDB76BFF", "#EEE8AAFF", "#FAFAD2FF", "#FFFFE0FF", "#FFD700FF",
    "#EEDD82FF", "#DAA520FF", "#B8860BFF", "#BC8F8FFF", "#CD5C5CFF", "#8B4513FF", "#A0522DFF", "#CD853FFF", "#DEB887FF",
    "#F5F5DCFF", "#F5DEB3FF", "#F4A460FF", "#D2B48CFF", "#D2691EFF", "#B22222FF", "#E9967AFF", "#FA8072FF", "#FFA07AFF",
    "#FF8C00FF", "#FF7F50FF", "#F08080FF", "#FF6347FF", "#FF4500FF", "#FF69B4FF", "#FF1493FF", "#FFC0CBFF", "#FFB6C1FF",
    "#DB7093FF", "#B03060FF", "#C71585FF", "#D02090FF", "#EE82EEFF", "#DDA0DDFF", "#DA70D6FF", "#BA55D3FF", "#9932CCFF",
    "#9400D3FF", "#8A2BE2FF", "#A020F0FF", "#9370DBFF", "#D8BFD8FF"};
// Compares the counts only; the order is up to whoever edits the table.
static_assert(std::size(Colors) == std::size_t(LogColor::None));

/// Finds a method's name in its signature: "OnTap" in "void PickUpManager::OnTap(int)".
std::string_view MethodOf(std::string_view function) {
    function = function.substr(0, function.find(" [with "));
    function = function.substr(0, function.find('('));
    // In "void PickUpManager::OnTap" the last space or colon is the one before "OnTap". With
    // neither in the text, `npos + 1` wraps to 0 and the whole text is returned.
    return function.substr(function.find_last_of(" :") + 1);
}

}  // namespace

const char* DebugLogger::GetColor(LogColor color) {
    // `None` equals the length of the table, so as an index it would be one past the end.
    return Colors[std::size_t(color == LogColor::None ? LogColor::DarkOrchid : color)];
}

void DebugLogger::Write(bool isError, const std::type_info* owner, std::string_view text, LogColor color,
                        LogPriority prior, const Location& caller) {
    if (!CanShowLog(prior)) {
        if (isError) LogBook::NoteError(text);  // errors make a drive (a scripted run) fail in every kind of build
        return;
    }
    // The text goes in as an argument, so braces in it are printed as they are. A null owner
    // leaves its place empty: "[ OnTap]:no unit there".
    Log::Line(isError ? Log::Level::Error : Log::Level::Warning,
              fmt::format("<color={}>[{} {}]:{}</color>", GetColor(color), owner ? NameOfType(*owner) : "",
                          MethodOf(caller.function_name()), text));
}

std::string DebugLogger::NameOfType(const std::type_info& type) {
    int status = 0;
    // The demangler allocates its result with `malloc`, hence `std::free`. It turns
    // "13PickUpManager" into "PickUpManager"; on failure it returns null, and the raw name is
    // used.
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                      std::free);
    return name ? name.get() : type.name();
}
