/*
 * Indexes animation controllers by the names of the clips they play. Bundles deliver assets to
 * ReceiveAssetsFromBundle, which fills the index and, for movers, a second table of clip lengths.
 * Lookups try the index first and open a bundle only on a miss, then look again. The index does
 * not own the controllers, so an entry can outlive its asset and is checked on use.
 */
#include "content/containers/animations_list.h"

#include <algorithm>

#include "content/content_manager.h"
#include "engine/core/text/strings.h"

namespace {

/// True for the animation controllers of cars, people and animals, such as "0_all_Citizens_baker". The game asks by
/// name how long their clips take.
bool IsMover(const std::string& controllerName) {
    // "0_all_Citizens_baker" splits into "0", "all", "Citizens" and "baker"; the third part
    // decides, so shorter names are never movers.
    const auto parts = Split(controllerName, "_");
    constexpr std::string_view kinds[] = {"Cars", "Citizens", "Workers", "Animals", "Map", "SmartInvader"};
    return parts.size() > 2 && std::ranges::find(kinds, parts[2]) != std::end(kinds);
}

}  // namespace

void AnimationsList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    std::vector<AnimatorAsset*> controllers;
    for (const auto& asset : assets)
        if (auto* controller = dynamic_cast<AnimatorAsset*>(asset.Get())) controllers.push_back(controller);
    // Leaves out bundles with animation controllers that replace another controller's clips: only code that knows the
    // other one can use them.
    if (std::ranges::any_of(controllers, [](auto* asset) { return asset->Controller().IsOverride(); })) return;
    for (AnimatorAsset* asset : controllers) {
        const bool isMover = IsMover(asset->Controller().Name());
        for (const auto& state : asset->Controller().States()) {
            const std::string& clip = state.Shown->Name;
            // Cuts the name at its first bracket: "walk(2)" is stored as "walk", and a name
            // without one is kept whole. The first length stored for a name stays.
            if (isMover) _cachedTimeInfo.try_emplace(clip.substr(0, clip.find('(')), state.Shown->Length());
            _animList.try_emplace(clip, asset);
        }
    }
}

// Entries of vanished assets have to go, because try_emplace would keep them and ignore the same
// clip when its bundle is loaded again. Clip lengths are plain numbers and remain.
void AnimationsList::RefreshList() {
    std::erase_if(_animList, [](const auto& entry) { return !entry.second; });
}

const AnimatorController* AnimationsList::Find(const std::string& name) const {
    const auto found = _animList.find(name);
    return found != _animList.end() && found->second ? &found->second->Controller() : nullptr;
}

const AnimatorController* AnimationsList::TryLoadAndGetAnimator(const std::string& name) {
    if (const auto* known = Find(name)) return known;
    ContentManager::LoadResourcesFromDelayedBundlesPool(name, _bundles.Get());
    return Find(name);
}

const AnimatorController* AnimationsList::GetAnimator(const std::string& name) {
    const AnimatorController* controller = TryLoadAndGetAnimator(name);
    if (!controller) Log::Error("Animation not found {}", name);
    return controller;
}

bool AnimationsList::HasAnimator(const std::string& name) const {
    // Matches "anim" only as a whole item in a bracketed list, as in "(anim)" or "(ui,anim)", but
    // not in "(animals)". Being static, the pattern is built once.
    static const Pattern bundles(R"([\(\,]anim[\)\,])");
    return Find(name) || ContentManager::IsResourceInBundles(name, bundles);
}

std::vector<std::string> AnimationsList::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, controller] : _animList) names.push_back(name);
    std::ranges::sort(names);
    return names;
}

// Expects the name without its bracketed part, as it was stored: "walk", not "walk(2)".
float AnimationsList::GetAnimationTimeInfo(std::string_view name) const {
    const auto found = _cachedTimeInfo.find(name);
    return found == _cachedTimeInfo.end() ? 0 : found->second;
}
