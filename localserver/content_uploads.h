#pragma once
#include <filesystem>
#include <string>

/// What developers' tools send to the content server: a new start save for a world, which the next `./play` builds into
/// the game, and records of a test player. Whoever uploads needs the key.
class ContentUploads {
public:
    /// Without a key or a folder of sources nothing is taken. `data` is the server's own folder.
    ContentUploads(std::filesystem::path sources, std::filesystem::path data, std::string key)
        : _sources(std::move(sources)), _data(std::move(data)), _key(std::move(key)) {}

    struct Upload {
        std::string Key, Type, Folder, Name, Md5, Bytes;
    };
    /// "Cancel" refuses, and "HashNotEquals" asks for the file once more.
    std::string Take(const Upload& upload) const;

    /// Orders the units of a start save by their ids. Answers what became of it.
    std::string Sort(const std::string& fileName) const;

private:
    /// Empty for whatever may not be uploaded.
    std::filesystem::path PlaceOf(const std::string& folder, const std::string& name) const;

    std::filesystem::path _sources, _data;
    std::string _key;
};
