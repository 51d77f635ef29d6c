/*
 * Makes assets from the parts of one bundle file and keeps them by the address of their part.
 * Missing picks the parts still to be made, Make reads and parses them, and Take completes and
 * stores them on the main thread. LoadAll does this in one go, LoadInFrames moves Make to other
 * threads and spreads Take over frames, and LoadOne handles a single part. A broken part is stored
 * as null, so it is not tried again.
 */
#include "engine/assets/bundle.h"

#include <algorithm>
#include <atomic>
#include <thread>

#include "engine/assets/background.h"
#include "engine/assets/files.h"
#include "engine/core/frame_slice.h"

namespace {
constexpr double SecondsPerFrame = 0.004;  // for completing assets on the main thread
}

Bundle::Bundle(std::string name, std::shared_ptr<const BundleFile> file)
    : _name(std::move(name)), _file(std::move(file)) {
    if (Files::Exists()) Files::Get().AddBundle(_file);
}

Bundle::~Bundle() {
    EndWatch();
    if (Files::Exists()) Files::Get().RemoveBundle(*_file);
}

std::vector<Bundle::Wanted> Bundle::Missing() const {
    std::vector<Wanted> missing;
    for (const BundleFile::Part& part : _file->Parts()) {
        const Assets::Maker* maker = part.Kind.empty() ? nullptr : Assets::Get().MakerOf(part.Kind);
        if (maker && !_assets.contains(&part)) missing.push_back({&part, *maker});
    }
    return missing;
}

Bundle::AssetList Bundle::Loaded() const {
    AssetList list;
    for (const auto& [part, asset] : _assets)  // parts lie in one row, so their addresses are in its order
        if (asset) list.emplace_back(asset.get());
    return list;
}

Assets::Made Bundle::Make(const BundleFile& file, const Wanted& wanted) {
    return Assets::Make(wanted.maker, wanted.part->Name, [&] { return file.Read(*wanted.part); });
}

void Bundle::Take(const BundleFile::Part& part, Assets::Made made) {
    made.file = _name + "/" + made.file;
    // The first asset stored for a part stays, so pointers to it remain valid when another load
    // took the same part while LoadInFrames was waiting.
    if (!_assets.contains(&part)) _assets.emplace(&part, Assets::Complete(std::move(made)));
}

Bundle::AssetList Bundle::LoadAll() {
    for (const Wanted& wanted : Missing()) Take(*wanted.part, Make(*_file, wanted));
    return Loaded();
}

Task<Bundle::AssetList> Bundle::LoadInFrames(Ref<Bundle> bundle) {
    if (!bundle) co_return AssetList();
    const std::vector<Wanted> missing = bundle->Missing();
    // Holding the file keeps the parts that `missing` points to alive, even if the bundle is
    // unloaded meanwhile.
    auto makeAll = [file = bundle->_file, missing] {
        std::vector<Assets::Made> made(missing.size());
        std::atomic<std::size_t> next = 0;
        const auto make = [&] {
            // The shared counter gives each index to one thread, so no two write the same slot and
            // the results keep the order of the parts.
            for (std::size_t i = next++; i < missing.size(); i = next++) made[i] = Make(*file, missing[i]);
        };
        {
            // Both threads join at the end of this block, before the results are returned.
            const std::jthread second(make), third(make);
            make();
        }
        return made;
    };
    std::vector<Assets::Made> made = co_await Background::Run(makeAll);
    FrameSlice slice(SecondsPerFrame);
    for (std::size_t i = 0; i < made.size(); ++i) {
        if (slice.IsOver()) co_await NextFrame();
        // Must come before the part is used: the bundle may have gone during a wait, and its file
        // with it.
        if (!bundle) co_return AssetList();
        bundle->Take(*missing[i].part, std::move(made[i]));
    }
    co_return bundle ? bundle->Loaded() : AssetList();
}

Asset* Bundle::LoadOne(std::string_view assetName, const std::string& kind) {
    const auto& parts = _file->Parts();
    const auto part = std::ranges::find_if(
        parts, [&](const auto& p) { return p.Kind == kind && AssetNameOfFile(p.Name) == assetName; });
    const Assets::Maker* maker = Assets::Get().MakerOf(kind);
    if (part == parts.end() || !maker) return nullptr;
    if (!_assets.contains(&*part)) Take(*part, Make(*_file, {&*part, *maker}));
    return _assets[&*part].get();
}

void Bundle::Unload(With with) {
    auto& assets = Assets::Get();
    // Moving the assets to Assets keeps pointers to them valid; otherwise they end with the
    // bundle.
    if (with == With::NoAssets)
        for (auto& [part, asset] : _assets)
            if (asset) assets._kept.push_back(std::move(asset));
    // Destroys this bundle, so nothing after this line may touch its members.
    std::erase_if(assets._bundles, [this](const auto& bundle) { return bundle.get() == this; });
}
