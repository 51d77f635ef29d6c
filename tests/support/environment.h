#pragma once
#include <cstdlib>
#include <filesystem>
#include <string>

/// The environment's variables with which developers who run these tests by hand choose what is played.
namespace Environment {

inline int Number(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}
/// The named folder; empty when none is given.
inline std::string Text(const char* name) {
    const char* text = std::getenv(name);
    return text ? text : "";
}
inline std::filesystem::path Folder(const char* name) {
    return Text(name);
}

}  // namespace Environment
