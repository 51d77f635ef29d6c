#pragma once
#include <filesystem>
#include <string>

/// Takes what developers' tools send to the content server: a new start save for a world, which the next `./play`
/// builds into the game, and records of a test player. Uploads need the key.
class ContentUploads {
public:
    /// `sources` is the content folder, `data` the server's own. Without a key or `sources`, every upload is refused.
    ContentUploads(std::filesystem::path sources, std::filesystem::path data, std::string key)
        : _sources(std::move(sources)), _data(std::move(data)), _key(std::move(key)) {}

    struct Upload {
        std::string Key, Type, Folder, Name, Md5, Bytes;
    };
    /// Stores an uploaded file. Answers "Uploaded", "Cancel" when the file is refused, or "HashNotEquals" when it
    /// arrived damaged.
    std::string Take(const Upload& upload) const;

    /// Orders the units of a start save by their ids. Answers "Sorted", or "Cancel" when that failed.
    std::string Sort(const std::string& fileName) const;

private:
    /// The path for an uploaded file; empty when the file may not be uploaded.
    std::filesystem::path PlaceOf(const std::string& folder, const std::string& name) const;

    std::filesystem::path _sources, _data;
    std::string _key;
};
