#pragma once
#include <cstdint>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/fields.h"

/// A bundle is broken, or not the one that was asked for.
class BundleError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Many files in one, as it lies on the disk or comes from the content server. Only the list of its parts is read when
/// it is opened. The bundle's hash is that of the list, which holds a digest of every part: so one short text stands
/// for the whole content, and each part is checked when it is read.
class BundleFile {
public:
    struct Part {
        std::string Name;         // "pictures/coins.json"
        std::string Kind;         // of the asset that it holds; empty for what belongs to other parts
        std::int64_t Size = 0;    // once unpacked
        std::int64_t Packed = 0;  // in the file; the same as `Size` when packing did not pay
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

    /// Throws `BundleError`.
    explicit BundleFile(const std::filesystem::path& path);
    ~BundleFile();
    BundleFile(const BundleFile&) = delete;

    const std::string& Hash() const { return _hash; }
    const std::vector<Part>& Parts() const { return _parts; }
    const Part* Find(std::string_view name) const;

    /// From any thread. Throws `BundleError` when the file has changed since it was made.
    std::string Read(const Part& part) const;
    /// Reads everything once, before anybody relies on it.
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

/// Puts a bundle together: for the content tool. The same parts always give the same bytes.
class BundleWriter {
public:
    /// The kind defaults to what the name says: see `KindOfFile`.
    void Add(std::string name, std::string_view content);
    void Add(std::string name, std::string_view content, std::string kind);
    /// Writes the file beside its place and moves it there when it is whole; gives the bundle's hash.
    std::string Save(const std::filesystem::path& path) const;

private:
    std::vector<BundleFile::Part> _parts;
    std::string _packed;
};

/// "GameData/CostModel.json" holds a CostModel; "RuntimeModels/BundleGroupsMain.BundleGroupDataModel.json" tells its
/// kind apart from its name. Empty for other files.
std::string KindOfFile(std::string_view file);
/// What game code calls the asset: "CostModel", "BundleGroupsMain".
std::string AssetNameOfFile(std::string_view file);
