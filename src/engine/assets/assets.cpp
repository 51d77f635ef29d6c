/*
 * Turns content files into assets and keeps them in a map by path. Loading has two halves: Make
 * reads and parses, on whichever thread calls it, and Complete runs OnLoad on the main thread and
 * logs failures. Find does both at once, while Fetch sends Make to the background and completes
 * the asset when the routine goes on. An entry stays for good once it is marked as kept; otherwise
 * Release erases it with its last holder.
 */
#include "engine/assets/assets.h"

#include <fnmatch.h>

#include "engine/assets/background.h"
#include "engine/assets/bundle.h"
#include "engine/assets/data_file.h"
#include "engine/assets/files.h"

namespace {
constexpr const char* LabelsFile = "labels.json";
using Labels = std::map<std::string, std::vector<std::string>>;

Labels ReadLabels() {
    Labels labels;
    if (const auto text = Files::Get().Read(LabelsFile)) FromJson(*text, labels);
    return labels;
}
}  // namespace

Assets::Assets() {
    Register<BundleManifest>();
    // The result is thrown away: this read only tests that the file parses, so that damage shows
    // at the start. A missing file passes, since ReadLabels then returns an empty map.
    try {
        ReadLabels();
    } catch (const JsonError& error) {  // without labels no window could open to tell the player
        throw DataFile::Damaged(Files::Get().Find(LabelsFile).value_or(LabelsFile), error.what());
    }
}
Assets::~Assets() = default;

const Assets::Maker* Assets::MakerOf(const std::string& kind) const {
    const auto found = _makers.find(kind);
    return found == _makers.end() ? nullptr : &found->second;
}

const Assets::Maker* Assets::MakerFor(const std::string& path, const std::string& kind) const {
    const Maker* maker = MakerOf(kind);
    if (!maker) Log::Error("{}: assets of the kind {} are not known", path, kind);
    return maker;
}

// Exceptions become text in the result instead of leaving the function, so a failure on a worker
// thread can travel to Complete and be logged there.
Assets::Made Assets::Make(const Maker& maker, const std::string& file, const std::function<std::string()>& read) {
    Made made;
    made.file = file;
    try {
        made.asset = maker(file, read());
        made.asset->_assetName = AssetNameOfFile(file);
    } catch (const std::exception& error) {
        made.asset.reset();
        made.error = error.what();
    }
    return made;
}

std::unique_ptr<Asset> Assets::Complete(Made made) {
    if (made.asset) {
        try {
            made.asset->OnLoad();
        } catch (const std::exception& error) {
            made.asset.reset();
            made.error = error.what();
        }
    }
    if (!made.asset) Log::Error("{}: {}", made.file, made.error);
    return std::move(made.asset);
}

namespace {
std::string ReadFile(const std::string& file) {
    if (auto content = Files::Get().Read(file)) return std::move(*content);
    throw std::runtime_error("there is no such file");
}
}  // namespace

Assets::Entry* Assets::Find(const std::string& path, const std::string& kind) {
    // The kind plays no part for a path that is already loaded; Load checks the class afterwards
    // with its cast. A failed load leaves no entry, so the next call reads the file again.
    if (const auto found = _entries.find(path); found != _entries.end()) return &found->second;
    const Maker* maker = MakerFor(path, kind);
    if (!maker) return nullptr;
    const std::string file = path + ".json";
    auto asset = Complete(Make(*maker, file, [&file] { return ReadFile(file); }));
    return asset ? &_entries.emplace(path, Entry{std::move(asset), 0, false}).first->second : nullptr;
}

std::vector<Asset*> Assets::FindFolder(const std::string& folder) {
    std::vector<Asset*> found;
    for (const std::string& file : Files::Get().List(folder)) {
        const std::string kind = KindOfFile(file);
        // Skips files of unknown kinds quietly, where Find would log an error for each.
        if (!MakerOf(kind)) continue;
        Entry* entry = Find(file.substr(0, file.size() - std::string_view(".json").size()), kind);
        if (!entry) continue;
        entry->isKept = true;
        found.push_back(entry->asset.get());
    }
    return found;
}

Task<> Assets::Fetch(std::string path, std::string kind) {
    if (_entries.contains(path)) co_return;
    const Maker* maker = MakerFor(path, kind);
    if (!maker) co_return;
    // Copies the maker and the file name, because the work may still run after this routine has
    // ended.
    auto make = [maker = *maker, file = path + ".json"] {
        return Make(maker, file, [&file] { return ReadFile(file); });
    };
    Made made = co_await Background::Run(make);
    if (_entries.contains(path)) co_return;  // another call has loaded the asset meanwhile
    if (auto asset = Complete(std::move(made))) _entries.emplace(path, Entry{std::move(asset), 0, false});
}

void Assets::Release(const std::string& path) {
    const auto entry = _entries.find(path);
    // The path must be in the map: a handle calls this only after it has counted itself as a
    // holder.
    if (--entry->second.holders == 0 && !entry->second.isKept) _entries.erase(entry);
}

std::vector<std::string> Assets::Labelled(const std::string& label, std::string_view folder, std::string_view ending) {
    Labels labels;
    try {
        labels = ReadLabels();
    } catch (const JsonError& error) {
        Log::Error("{}: {}", LabelsFile, error.what());
    }
    std::vector<std::string> names;
    // An unknown label gives an empty list here. Names without a star are passed on without a
    // check that such a file exists.
    for (const std::string& name : labels[label]) {
        const auto star = name.find('*');
        if (star == name.npos) {
            names.push_back(name);
            continue;
        }
        const std::string pattern = fmt::format("{}{}{}", folder, name, ending);
        // Lists only the deepest folder before the star. With folder "UI/", name "icons/c*" and
        // ending ".png", the last slash before the star is at 8, so "UI/icons" is listed, and
        // "UI/icons/coin.png" comes back as "icons/coin". Without flags, fnmatch lets a star match
        // slashes too.
        for (const std::string& file : Files::Get().List(pattern.substr(0, pattern.rfind('/', folder.size() + star))))
            if (fnmatch(pattern.c_str(), file.c_str(), 0) == 0)
                names.push_back(file.substr(folder.size(), file.size() - folder.size() - ending.size()));
    }
    return names;
}

// Each bundle has its own place on the heap, so the reference stays valid while the list grows,
// until the bundle is unloaded.
Bundle& Assets::Open(std::string name, std::shared_ptr<const BundleFile> file) {
    return *_bundles.emplace_back(std::make_unique<Bundle>(std::move(name), std::move(file)));
}
