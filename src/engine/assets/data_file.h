#pragma once
#include <filesystem>
#include <fstream>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

/// Functions for files that are read and written as a whole. `Files` finds those of the game's content.
namespace DataFile {

/// Reads a whole file; no value when there is no such file.
inline std::optional<std::string> Read(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    const auto size = file.tellg();
    if (size < 0) return std::nullopt;
    std::string text(std::size_t(size), '\0');
    file.seekg(0);
    if (!file.read(text.data(), size)) return std::nullopt;
    return text;
}

/// Replaces a file's text, wholly or not at all even if the game is killed meanwhile. False when the new text could not
/// be written.
inline bool Replace(const std::filesystem::path& path, std::string_view text) {
    const auto draft = std::filesystem::path(path) += ".new";
    if (!(std::ofstream(draft, std::ios::binary) << text).flush()) return false;
    std::error_code error;
    std::filesystem::rename(draft, path, error);
    return !error;
}

/// Makes the error for a damaged content file without which the game cannot start. It tells players what to do, which
/// the parser's words alone do not.
inline std::runtime_error Damaged(const std::filesystem::path& path, std::string_view reason) {
    return std::runtime_error(path.string() + " is damaged (" + std::string(reason) +
                              "). Install the game again, or make its content anew with build_content.");
}

}  // namespace DataFile
