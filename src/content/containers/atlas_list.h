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

/// Returns the tag in an atlas's name, which says what the pictures are for. Atlases with the frames of animations have
/// none.
std::optional<AtlasPackingTag> TagOfAtlas(std::string_view name);

/// All pictures by tag and name, see `PointerHelper::LoadSprite`.
class AtlasList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.AtlasList";

    /// Adds the tagged atlases that come with the application.
    AtlasList();

    /// Returns a picture; null when there is none, or without a name. Opens the picture's bundle if need be.
    const Sprite* GetSprite(AtlasPackingTag tag, const std::string& name);
    /// Looks for a picture under all tags, for callers that do not know what it is for.
    const Sprite* GetSprite(const std::string& name);
    /// Returns a picture if it is loaded already. Opens no bundle.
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

    // The loaded pictures by name, and the patterns for the names of their bundles. Both arrays are in the order of
    // `AtlasPackingTag`.
    std::array<std::unordered_map<std::string, Picture>, 5> _speedSprites;
    WorldPattern _bundles[5]{WorldPattern("bs"), WorldPattern("im"), WorldPattern("ui"), WorldPattern("ic"),
                             WorldPattern("sa")};
};
