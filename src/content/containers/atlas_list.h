#pragma once
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "content/containers/atlas_packing_tag.h"
#include "content/containers/content_assets.h"
#include "content/containers/world_pattern.h"
#include "gamedata/assets_container.h"

/// None for the frames of animations.
std::optional<AtlasPackingTag> TagOfAtlas(std::string_view name);

/// All pictures by tag and name, see `PointerHelper::LoadSprite`.
class AtlasList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.AtlasList";

    /// Begins with the tagged atlases that come with the application.
    AtlasList();

    /// Opens the picture's bundle when it is the first one of it. Null when there is none, or without a name.
    const Sprite* GetSprite(AtlasPackingTag tag, const std::string& name);
    /// Of any tag, in their order.
    const Sprite* GetSprite(const std::string& name);
    /// Only looks the name up: no bundle is opened.
    const Sprite* UConstructorGetSprite(AtlasPackingTag tag, const std::string& name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void RefreshList() override;
    void UnloadAssets() override;

private:
    struct Picture {
        Ref<const Watched> owner;  // the bundle's atlas, or one of the application
        const Sprite* sprite;
    };
    void LoadAtlas(const Atlas& atlas, const Watched& owner);

    // Both by tag.
    std::array<std::unordered_map<std::string, Picture>, 5> _speedSprites;
    WorldPattern _bundles[5]{WorldPattern("bs"), WorldPattern("im"), WorldPattern("ui"), WorldPattern("ic"),
                             WorldPattern("sa")};
};
