#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "gamedata/assets_container.h"

/// The templates of those kinds of buildings and roads that have one of their own; all other kinds share a common one.
class UnitsList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.UnitsList";

    /// Adds the templates of roads, which come with the application.
    UnitsList();

    /// Returns the name of a building's or road's own template, for `Templates::Create`; null when its kind has none.
    const std::string* GetUniqueUnitPrefab(int sid) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _unitUniquePrefabsDic.clear(); }

private:
    enum class Kind { Road, Unit };
    void Add(const std::string& templateName, Kind kind);

    std::unordered_map<int, std::string> _unitUniquePrefabsDic;
};
