#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "gamedata/assets_container.h"

/// Templates of those kinds of buildings and roads that have one of their own; all others are made from the common one.
class UnitsList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.UnitsList";

    /// Begins with the roads, which come with the application.
    UnitsList();

    /// The template's name, for `Templates::Create`; null when the kind has none.
    const std::string* GetUniqueUnitPrefab(int sid) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _unitUniquePrefabsDic.clear(); }

private:
    enum class Kind { Road, Unit };
    void Add(const std::string& templateName, Kind kind);

    std::unordered_map<int, std::string> _unitUniquePrefabsDic;
};
