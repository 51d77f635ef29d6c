#pragma once
#include <filesystem>
#include <fstream>
#include <iterator>
#include <optional>
#include <string>
#include <string_view>

/// Small files in the installation's folder, for what has to outlast the store: the books of simulated services.
namespace DataFile {

/// No value when there is no such file.
inline std::optional<std::string> Read(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file || !std::filesystem::is_regular_file(path)) return std::nullopt;
    return std::string(std::istreambuf_iterator<char>(file), {});
}

/// A game that is killed meanwhile leaves the old text or the new one. False when the old one stays.
inline bool Replace(const std::filesystem::path& path, std::string_view text) {
    const auto draft = std::filesystem::path(path) += ".new";
    if (!(std::ofstream(draft, std::ios::binary) << text).flush()) return false;
    std::error_code error;
    std::filesystem::rename(draft, path, error);
    return !error;
}

}  // namespace DataFile
