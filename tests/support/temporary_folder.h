#pragma once
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <string>
#include <string_view>

/// An empty folder for one test or benchmark, removed with all its files when this object ends. Declare it before
/// whatever keeps files open in it.
class TemporaryFolder {
public:
    explicit TemporaryFolder(const std::filesystem::path& parent = std::filesystem::temp_directory_path()) {
        std::string pattern = (parent / "brannock-test-XXXXXX").string();
        if (!mkdtemp(pattern.data())) throw std::runtime_error("no folder can be made in " + parent.string());
        _path = pattern;
    }
    ~TemporaryFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(_path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& Path() const { return _path; }
    std::filesystem::path operator/(const std::filesystem::path& name) const { return _path / name; }

    /// Makes the folders on the way to the file as well.
    void Write(const std::filesystem::path& name, std::string_view content) const {
        std::filesystem::create_directories((_path / name).parent_path());
        std::ofstream(_path / name, std::ios::binary) << content;
    }
    /// Empty when there is no such file.
    std::string Read(const std::filesystem::path& name) const {
        std::ostringstream content;
        content << std::ifstream(_path / name, std::ios::binary).rdbuf();
        return content.str();
    }

private:
    std::filesystem::path _path;
};
