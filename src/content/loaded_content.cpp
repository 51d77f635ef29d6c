/*
 * Creates one container for each kind of asset and finds those that a bundle's assets go to. The
 * constructor loads the table of groups and files each container under its FullName; For then
 * matches a bundle's name against the groups and looks up the containers that they name.
 */
#include "content/loaded_content.h"

#include <algorithm>

#include "content/containers/animations_list.h"
#include "content/containers/atlas_list.h"
#include "content/containers/audio_list.h"
#include "content/containers/locales_list.h"
#include "content/containers/manifest_list.h"
#include "content/containers/units_list.h"
#include "content/containers/world_lists.h"
#include "gamedata/game_data.h"

AssetContainers::AssetContainers(const std::string& groups) : _groups(Assets::Load<BundleGroupDataModel>(groups)) {
    static const BundleGroupDataModel none;
    // An empty table stands in for a missing one, so `_groups` is never null and For finds no
    // containers. It is static because the pointer must stay valid.
    if (!_groups) _groups = &none;
    const auto make = [this]<class T>(std::unique_ptr<T>& container) {
        container = std::make_unique<T>();
        _byName[T::FullName] = container.get();
    };
    std::apply([&](auto&... containers) { (make(containers), ...); }, _all);
}
// Defined here because the header only declares the container types, and unique_ptr needs the
// complete types to delete them.
AssetContainers::~AssetContainers() = default;

std::vector<BaseBundlesAssetContainer*> AssetContainers::For(std::string_view bundleName) const {
    std::vector<BaseBundlesAssetContainer*> containers;
    for (const BundleGroupData& group : _groups->Data) {
        if (!group.Matches(bundleName)) continue;
        // A container that several matching groups name is listed once, or it would receive the
        // same assets repeatedly.
        const auto found = _byName.find(group.TypeAssetContainer);
        if (found == _byName.end())
            Log::Error("bundle group {}: there is no {}", group.RegularString, group.TypeAssetContainer);
        else if (std::ranges::find(containers, found->second) == containers.end())
            containers.push_back(found->second);
    }
    return containers;
}

void AssetContainers::RefreshList() {
    for (const auto& [name, container] : _byName) container->RefreshList();
}

namespace {
// Returns the table's name so that the asset types are registered while the argument for
// `Containers` is evaluated, before its constructor loads the table.
const char* Registered() {
    RegisterContentAssets(Assets::Get());
    return "RuntimeModels/BundleGroupsMain";
}
}  // namespace

LoadedContent::LoadedContent() : Containers(Registered()) {}
LoadedContent::~LoadedContent() = default;
