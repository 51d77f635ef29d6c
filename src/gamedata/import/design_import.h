#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

/// The game's data models, made of what designers and the map editor write.
struct ImportedData {
    std::map<std::string, std::string> Files;  // by their names in the built content
    std::vector<std::string> Broken;           // files that could not be made: their last good versions should stay
    std::vector<std::string> Errors;           // one line each, with file and place
};

/// The folders of the content that only the import reads.
inline constexpr const char* ImportedFolders[] = {"design/", "worlds/", "saves/"};

/// Makes the data models. `content` is the folder that people edit. `now`, in Unix seconds, tells which offers have
/// passed.
ImportedData ImportDesignData(const std::filesystem::path& content, std::int64_t now);
