#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

/// What whoever runs these tests by hand sets in the environment.
namespace Environment {

inline int Number(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}
/// Empty when none is given.
inline std::string Text(const char* name) {
    const char* text = std::getenv(name);
    return text ? text : "";
}
inline std::filesystem::path Folder(const char* name) {
    return Text(name);
}

}  // namespace Environment
