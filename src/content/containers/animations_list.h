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

    /// Returns the animation controller that has the clip; null, with a logged line, when there is none. Opens the
    /// clip's bundle if need be.
    const AnimatorController* GetAnimator(const std::string& name);
    const AnimatorController* GetCarsAnimator(const std::string& name) { return GetAnimator(name + "_walk"); }
    const AnimatorController* GetCitizensAnimator(const std::string& name) { return GetAnimator(name + "_walk"); }
    const AnimatorController* GetAnimalAnimator(const std::string& name) { return GetAnimator(name + "_WalkTop"); }
    /// Does the same as `GetAnimator`, but logs no line when there is none.
    const AnimatorController* TryLoadAndGetAnimator(const std::string& name);
    /// Returns the animation controller that has the clip if it is loaded already; else null.
    const AnimatorController* Find(const std::string& name) const;
    /// Whether there is an animation controller with the clip. Opens no bundle.
    bool HasAnimator(const std::string& name) const;
    /// Returns the names of all loaded clips, sorted.
    std::vector<std::string> Names() const;
    /// Returns how many seconds a clip of cars, people or animals takes; 0 for other clips.
    float GetAnimationTimeInfo(std::string_view name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void RefreshList() override;
    void UnloadAssets() override { _animList.clear(); }

private:
    WorldPattern _bundles{"anim"};
    std::unordered_map<std::string, Ref<AnimatorAsset>> _animList;
    std::map<std::string, float, std::less<>> _cachedTimeInfo;  // seconds by the clips' names up to their first "("
};
