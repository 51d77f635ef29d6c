#pragma once
#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/fields.h"

/// Thrown when a bundle is broken, or is not the one that was asked for.
class BundleError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// The file of a bundle: many files in one. Opening it reads only the list of its parts. The bundle's hash is that of
/// the list, which holds a digest of every part: so one short text stands for the whole content, and each part is
/// checked when it is read.
class BundleFile {
public:
    struct Part {
        std::string Name;         // "pictures/coins.json"
        std::string Kind;         // of the asset in this part; empty for files that belong to other parts
        std::int64_t Size = 0;    // in bytes, once unpacked
        std::int64_t Packed = 0;  // size in the bundle; the same as `Size` when packing did not pay
        std::string Digest;       // of the packed bytes

        static void Describe(Fields<Part>& f) {
            f("name", &Part::Name);
            f("kind", &Part::Kind, OmitDefault);
            f("size", &Part::Size);
            f("packed", &Part::Packed);
            f("digest", &Part::Digest);
        }
        std::int64_t offset = 0;
    };

    /// Opens a bundle's file and reads the list of its parts. Throws `BundleError`.
    explicit BundleFile(const std::filesystem::path& path);
    ~BundleFile();
    BundleFile(const BundleFile&) = delete;

    const std::string& Hash() const { return _hash; }
    const std::vector<Part>& Parts() const { return _parts; }
    const Part* Find(std::string_view name) const;

    /// Reads and unpacks one part; may be called from any thread. Throws `BundleError` when the part has changed since
    /// the bundle was made.
    std::string Read(const Part& part) const;
    /// Reads the whole bundle once, and throws `BundleError` when it is broken.
    void Check() const;

private:
    std::string ReadBytes(std::int64_t offset, std::int64_t size) const;
    std::string ReadPacked(const Part& part) const;
    void ReadList();

    std::string _path, _hash;
    int _file;  // stays open: the cache may delete the file while it is in use
    std::vector<Part> _parts;
    std::unordered_map<std::string_view, const Part*> _byName;
};

/// Puts a bundle together, for the content tool. The same parts always give the same bytes.
class BundleWriter {
public:
    /// Adds a file as a part of the bundle. Without a given kind, the file's name tells it: see `KindOfFile`.
    void Add(std::string name, std::string_view content);
    void Add(std::string name, std::string_view content, std::string kind);
    /// Writes the bundle to `path`, whole or not at all, and answers its hash.
    std::string Save(const std::filesystem::path& path) const;

private:
    std::vector<BundleFile::Part> _parts;
    std::string _packed;
};

/// Tells by a file's name which kind of asset the file holds: "GameData/CostModel.json" holds a CostModel, and
/// "RuntimeModels/BundleGroupsMain.BundleGroupDataModel.json" a BundleGroupDataModel. Empty when it is no JSON file.
std::string KindOfFile(std::string_view file);
/// The name by which game code asks for the asset in a file: "CostModel", "BundleGroupsMain".
std::string AssetNameOfFile(std::string_view file);
