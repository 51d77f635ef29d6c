#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "content/containers/content_assets.h"
#include "content/containers/world_pattern.h"
#include "gamedata/assets_container.h"

/// The animations of cars, people and animals by the names of their clips:
///
///     animator.SetController(ContentManager::LoadedBundles<AnimationsList>().GetCitizensAnimator("baker"));
class AnimationsList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.AnimationsList";

    /// The controller that has the clip; opens its bundle when that is the first one of it. Null, with a logged
    /// line, when there is none.
    const AnimatorController* GetAnimator(const std::string& name);
    const AnimatorController* GetCarsAnimator(const std::string& name) { return GetAnimator(name + "_walk"); }
    const AnimatorController* GetCitizensAnimator(const std::string& name) { return GetAnimator(name + "_walk"); }
    const AnimatorController* GetAnimalAnimator(const std::string& name) { return GetAnimator(name + "_WalkTop"); }
    /// The same without the logged line.
    const AnimatorController* TryLoadAndGetAnimator(const std::string& name);
    /// Among those that are loaded.
    const AnimatorController* Find(const std::string& name) const;
    /// Only looks the name up: no bundle is opened.
    bool HasAnimator(const std::string& name) const;
    /// Of all clips that are loaded, in alphabetical order.
    std::vector<std::string> Names() const;
    /// Seconds of a clip of those who move; 0 for others.
    float GetAnimationTimeInfo(std::string_view name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void RefreshList() override;
    void UnloadAssets() override { _animList.clear(); }

private:
    WorldPattern _bundles{"anim"};
    std::unordered_map<std::string, Ref<AnimatorAsset>> _animList;
    std::map<std::string, float, std::less<>> _cachedTimeInfo;  // by the names up to their first "("
};
