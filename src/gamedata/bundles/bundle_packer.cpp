#include "gamedata/bundles/bundle_packer.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <future>
#include <set>

#include "engine/assets/bundle.h"
#include "engine/assets/bundle_file.h"
#include "engine/assets/data_file.h"
#include "engine/core/text/strings.h"
#include "gamedata/bundles/bundle_groups.h"
#include "gamedata/bundles/bundle_lists.h"
#include "gamedata/presentation/picture_models.h"

namespace {

namespace fs = std::filesystem;

/// The contents of "bundles.json": for each bundle of the two manifests, patterns of its files.
struct Plan {
    using Bundles = OrderedMap<std::string, std::vector<std::string>>;
    Bundles Data, Art;
    std::vector<std::string> Application;
    static void Describe(Fields<Plan>& f) {
        f("Data", &Plan::Data);
        f("Art", &Plan::Art);
        f("Application", &Plan::Application);
    }
};

/// What a build notes about its bundles, so that the next one can tell what has changed.
struct Ledger {
    struct Packed {
        std::string Sources;  // names, sizes and times of the bundle's files
        std::string Hash;
        std::vector<std::string> Resources;
        static void Describe(Fields<Packed>& f) {
            f("sources", &Packed::Sources);
            f("hash", &Packed::Hash);
            f("resources", &Packed::Resources);
        }
    };
    std::string Tool;
    OrderedMap<std::string, Packed> Bundles;  // by "Art/0_(ic)_icons"
    std::vector<std::string> Files;           // those that lie in the application outside of bundles
    static void Describe(Fields<Ledger>& f) {
        f("tool", &Ledger::Tool);
        f("bundles", &Ledger::Bundles);
        f("files", &Ledger::Files);
    }
};

std::string ReadFile(const fs::path& path) {
    if (auto text = DataFile::Read(path)) return std::move(*text);
    throw std::runtime_error(path.string() + " cannot be read");
}

void WriteFile(const fs::path& path, std::string_view text) {
    fs::create_directories(path.parent_path());
    if (!DataFile::Replace(path, text)) throw std::runtime_error(path.string() + " cannot be written");
}

template <class T>
T ReadRecord(const fs::path& path) {
    T record;
    try {
        FromJson(ReadFile(path), record);
    } catch (const JsonError& e) {
        throw std::runtime_error(fmt::format("{}: {}", path.string(), e.what()));
    }
    return record;
}

/// Puts a file at a second place too, if possible as a hard link, which takes no room.
void Link(const fs::path& from, const fs::path& to) {
    std::error_code error;
    if (fs::equivalent(from, to, error) && !error) return;
    fs::create_directories(to.parent_path());
    fs::remove(to, error);
    fs::create_hard_link(from, to, error);
    if (error) fs::copy_file(from, to);
}

/// Whether a name fits a pattern, in which "*" stands for anything.
bool Fits(std::string_view name, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == pattern.npos) return name == pattern;
    if (!name.starts_with(pattern.substr(0, star))) return false;
    const std::string_view rest = pattern.substr(star + 1);
    for (std::size_t from = star; from <= name.size(); ++from)
        if (Fits(name.substr(from), rest)) return true;
    return false;
}
bool FitsAny(std::string_view name, const std::vector<std::string>& patterns) {
    return std::ranges::any_of(patterns, [&](const std::string& pattern) { return Fits(name, pattern); });
}

// ---- what is in a file

struct Names {
    std::vector<std::string> names;
    struct Named {
        std::string name;
        static void Describe(Fields<Named>& f) { f("name", &Named::name); }
    };
    static std::vector<std::string> Of(const auto& all) {
        std::vector<std::string> names;
        for (const Named& one : all) names.push_back(one.name);
        return names;
    }
};
struct AtlasNames {
    std::vector<Names::Named> sprites;
    static void Describe(Fields<AtlasNames>& f) { f("sprites", &AtlasNames::sprites); }
};
struct ClipNames {
    struct Clip : Names::Named {
        std::vector<std::string> frames;
        static void Describe(Fields<Clip>& f) {
            f.Base<Names::Named>();
            f("frames", &Clip::frames);
        }
    };
    std::vector<Clip> clips;
    static void Describe(Fields<ClipNames>& f) { f("clips", &ClipNames::clips); }
};

/// A kind of asset, with the folder of its files. `resources` answers by which names the game asks for a file's
/// content: the file's own, or names from its text.
struct Kind {
    std::string_view folder, ending, name;
    std::vector<std::string> (*resources)(const std::string& file, const std::string& text);
};

template <class T, auto Member>
std::vector<std::string> Inside(const std::string&, const std::string& text) {
    T record;
    FromJson(text, record);
    return Names::Of(record.*Member);
}
std::vector<std::string> Itself(const std::string& file, const std::string&) {
    return {AssetNameOfFile(file)};
}

/// Returns the name by which the game asks for a template; for one that shows a world, it is made of the world's
/// number.
std::vector<std::string> TemplateName(const std::string& file, const std::string&) {
    const std::string name = AssetNameOfFile(file);
    return {name.find("(wv)") == name.npos ? name : fmt::format("wv_({})", WorldTokenOf(name))};
}

constexpr Kind Kinds[] = {
    {"pictures/", ".json", "SpriteAtlas", Inside<AtlasNames, &AtlasNames::sprites>},
    {"animations/", ".json", "AnimatorAsset", Inside<ClipNames, &ClipNames::clips>},
    {"sounds/", ".wav", "SoundClip", Itself},
    {"sounds/", ".ogg", "SoundClip", Itself},
    {"templates/", ".json", "SceneTemplate", TemplateName},
    {"worlds/", ".json", "WorldStructureModel", Itself},
};

// ---- packing

class Packer {
public:
    Packer(const fs::path& files, const fs::path& out, const std::string& tool)
        : _files(files), _out(out), _ledgerFile(out / "bundles" / "ledger.json") {
        _now.Tool = tool;
    }

    PackReport Run() {
        _plan = ReadRecord<Plan>(_files / "bundles.json");
        _groups = ReadRecord<BundleGroupDataModel>(_files / "RuntimeModels/BundleGroupsMain.json");
        try {
            _before = ReadRecord<Ledger>(_ledgerFile);
        } catch (const std::exception&) {
            // Without a readable ledger (the last build's notes about the bundles), all bundles are packed anew.
        }
        if (_before.Tool != _now.Tool) _before.Bundles.Clear();
        for (const auto& entry : fs::recursive_directory_iterator(_files))
            if (entry.is_regular_file() && !entry.path().filename().string().starts_with('.') &&
                entry.path().extension() != ".md")
                _names.insert(entry.path().lexically_relative(_files).generic_string());
        for (const char* ownToTools : {"build.json", "bundles.json", "offsets.json"}) _names.erase(ownToTools);

        // The index of all that the manifest "Art" brings is a file of the manifest "Data". It also lies beside "Art",
        // since a running game may fetch a newer "Art" alone.
        PackManifest("Art", _plan.Art);
        PackManifest("Data", _plan.Data);
        if (fs::exists(_files / ConstructorGroups)) PackForConstructor();
        PlaceOthers();
        RemoveLeftovers();
        WriteFile(_ledgerFile, ToJson(_now));
        return std::move(_report);
    }

private:
    struct Job {
        std::string name;                                       // the bundle's
        std::vector<std::string> files;                         // in alphabetical order
        std::vector<std::pair<std::string, std::string>> made;  // files that the packing itself makes, with their texts
    };

    void PackManifest(const std::string& manifest, const Plan::Bundles& bundles) {
        std::vector<Job> jobs;
        for (const auto& [name, patterns] : bundles) {
            Job job{name, {}, {}};
            for (const std::string& file : _names)
                if (!_packed.contains(file) && FitsAny(file, patterns)) job.files.push_back(file);
            _packed.insert(job.files.begin(), job.files.end());
            if (name == IndexBundle) job.made.emplace_back(IndexFile, ToJson(_resources));
            if (job.files.empty() && job.made.empty()) continue;
            if (!_groups.FirstFor(name))
                _report.Errors.push_back(
                    fmt::format("bundles.json: {} belongs to no group of BundleGroupsMain.json", name));
            else
                jobs.push_back(std::move(job));
        }
        PackJobs(manifest, jobs, {});
    }

    /// Packs the manifest of the units constructor, a tool for artists: the players' bundles with the pictures,
    /// animations and design data of all worlds, and a bundle with a table that only the tool needs.
    void PackForConstructor() {
        const auto wanted = ReadRecord<BundleGroupDataModel>(_files / ConstructorGroups);
        Listed others;
        for (const auto& [place, packed] : _now.Bundles) {
            const std::string name = place.substr(place.find('/') + 1), copy = Constructor + ("/" + name);
            if (!wanted.FirstFor(name)) continue;
            Link(ServerPlace(place), ServerPlace(copy));
            Offer(copy, false);
            others.push_back({name, packed.Hash});
        }
        PackJobs(Constructor, {{"gd_constructor", {}, {{"AnimationSpriteDataModel.json", PicturesOfAnimations()}}}},
                 others);
    }

    /// Lists the pictures by which the units constructor shows animations: the first frame of each animation, and every
    /// still part.
    std::string PicturesOfAnimations() const {
        AnimationSpriteDataCollection pictures;
        for (const std::string& file : _names) {
            if (!file.ends_with(".json")) continue;
            if (file.starts_with("animations/")) {
                for (const ClipNames::Clip& clip : ReadRecord<ClipNames>(_files / file).clips)
                    if (!clip.frames.empty()) pictures.Data.push_back({clip.name, clip.frames[0], false});
            } else if (file.starts_with("pictures/") && file.find("(SA)") != file.npos) {
                for (const Names::Named& part : ReadRecord<AtlasNames>(_files / file).sprites)
                    pictures.Data.push_back({part.name, part.name, true});
            }
        }
        return ToJson(pictures);
    }

    /// Bundles that have been packed already, with their hashes.
    using Listed = std::vector<std::pair<std::string, std::string>>;

    void PackJobs(const std::string& manifest, const std::vector<Job>& jobs, const Listed& others) {
        std::vector<std::future<Ledger::Packed>> results;
        for (const Job& job : jobs)
            results.push_back(std::async(std::launch::async, [&] { return Pack(manifest, job); }));
        BundleManifest list;
        BundleNameSizeData sizes;
        const auto enter = [&](const std::string& name, const std::string& hash) {
            list.Hashes[name] = hash;
            sizes.NameSizes.push_back({name, std::int64_t(fs::file_size(ServerPlace(manifest + "/" + name)))});
        };
        for (const auto& [name, hash] : others) enter(name, hash);
        const bool isForPlayers = manifest != Constructor;
        for (std::size_t i = 0; i < jobs.size(); ++i) {
            const std::string& name = jobs[i].name;
            const std::string place = manifest + "/" + name;
            try {
                const Ledger::Packed packed = results[i].get();
                const Ledger::Packed* old = _before.Bundles.Find(place);
                ++(old && old->Sources == packed.Sources ? _report.Unchanged : _report.Built);
                enter(name, packed.Hash);
                _resources.Data.push_back({name, packed.Resources});
                _now.Bundles[place] = packed;
            } catch (const std::exception& e) {
                _report.Errors.push_back(fmt::format("bundle {}: {}", name, e.what()));
                continue;
            }
            Offer(place, isForPlayers && IsInFirstSet(_groups, name));
        }
        const std::string place = manifest + "/" + manifest;
        BundleWriter writer;
        writer.Add(BundleManifest::FileName, ToJson(list));
        if (manifest == "Art") writer.Add(IndexFile, ToJson(_resources));
        writer.Save(ServerPlace(place));
        Offer(place, isForPlayers);
        WriteFile(ServerPlace(place + "Size"), ToJson(sizes));
        Offer(place + "Size", isForPlayers);
    }

    /// Packs one bundle, while other threads pack others.
    Ledger::Packed Pack(const std::string& manifest, const Job& job) const {
        const std::string place = manifest + "/" + job.name;
        Ledger::Packed packed;
        for (const std::string& file : job.files)
            packed.Sources += fmt::format("{} {} {}\n", file, fs::file_size(_files / file),
                                          fs::last_write_time(_files / file).time_since_epoch().count());
        for (const auto& [name, text] : job.made) packed.Sources += name + text + "\n";
        const Ledger::Packed* old = _before.Bundles.Find(place);
        if (old && old->Sources == packed.Sources && fs::exists(ServerPlace(place))) return *old;

        BundleWriter writer;
        for (const std::string& file : job.files) {
            const std::string text = ReadFile(_files / file);
            const auto kind = std::ranges::find_if(
                Kinds, [&](const Kind& k) { return file.starts_with(k.folder) && file.ends_with(k.ending); });
            if (kind == std::end(Kinds)) {
                writer.Add(file, text);
                continue;
            }
            writer.Add(file, text, std::string(kind->name));
            for (std::string& resource : kind->resources(file, text)) packed.Resources.push_back(std::move(resource));
        }
        for (const auto& [name, text] : job.made) writer.Add(name, text);
        fs::create_directories(ServerPlace(place).parent_path());
        packed.Hash = writer.Save(ServerPlace(place));
        return packed;
    }

    fs::path ServerPlace(const std::string& place) const { return _out / "bundles" / (place + ".zip"); }

    void Offer(const std::string& place, bool isInFirstSet) {
        _kept.insert("bundles/" + place + ".zip");
        if (!isInFirstSet) return;
        Link(ServerPlace(place), _out / "AssetBundles" / place);
        _kept.insert("AssetBundles/" + place);
    }

    void PlaceOthers() {
        for (const std::string& file : _names) {
            if (_packed.contains(file) && !FitsAny(file, _plan.Application)) continue;
            Link(_files / file, _out / file);
            _kept.insert(file);
            _now.Files.push_back(file);
        }
    }

    void RemoveLeftovers() const {
        std::vector<std::string> old = _before.Files;
        for (const char* folder : {"bundles", "AssetBundles"})
            for (const auto& entry : fs::recursive_directory_iterator(_out / folder))
                if (entry.is_regular_file() && entry.path() != _ledgerFile)
                    old.push_back(entry.path().lexically_relative(_out).generic_string());
        for (const std::string& file : old)
            if (!_kept.contains(file)) fs::remove(_out / file);
    }

    static constexpr const char *IndexBundle = "gd_all", *IndexFile = "BundlesResources.json";
    static constexpr const char *Constructor = "UnitsConstructor",
                                *ConstructorGroups = "RuntimeModels/BundleGroupsUnitsConstructor.json";

    const fs::path _files, _out, _ledgerFile;
    Plan _plan;
    BundleGroupDataModel _groups;
    Ledger _before, _now;
    std::set<std::string> _names, _packed, _kept;
    BundlesResources _resources;
    PackReport _report;
};

/// Locks the output folder for one build, since others may be writing to the same folder.
class Lock {
public:
    explicit Lock(const fs::path& out) {
        fs::create_directories(out);
        _file = open((out / ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0644);
        if (_file < 0 || flock(_file, LOCK_EX) != 0) throw std::runtime_error(out.string() + " cannot be written to");
    }
    ~Lock() { close(_file); }
    Lock(const Lock&) = delete;

private:
    int _file;
};

}  // namespace

PackReport PackBundles(const fs::path& files, const fs::path& out, const std::string& toolDigest) {
    const Lock lock(out);
    return Packer(files, out, toolDigest).Run();
}
