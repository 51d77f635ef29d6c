/*
 * Maps a number to the one template that bears it as its name. Road files come in at construction
 * and scene templates whenever a bundle is handed out; both pass through Add, which filters the
 * names and keeps the first template of a number.
 */
#include "content/containers/units_list.h"

#include <charconv>

#include "content/containers/content_assets.h"
#include "engine/assets/files.h"
#include "engine/scene/template.h"

UnitsList::UnitsList() {
    constexpr std::string_view folder = "templates/", ending = ".json";
    // Takes 10 characters off the front and 5 off the end: "templates/roads/12.json" becomes
    // "roads/12".
    for (const std::string& file : Files::Get().List("templates/roads"))
        Add(file.substr(folder.size(), file.size() - folder.size() - ending.size()), Kind::Road);
}

void UnitsList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    for (const auto& asset : assets)
        if (auto* unit = dynamic_cast<const SceneTemplate*>(asset.Get())) Add(unit->TemplateName(), Kind::Unit);
}

/// Adds a template if its name is a sid, the number of a kind of building: others belong to no building.
void UnitsList::Add(const std::string& templateName, Kind kind) {
    // Without a slash rfind returns npos, and npos + 1 wraps to 0, so the whole name is taken.
    const std::string_view name = std::string_view(templateName).substr(templateName.rfind('/') + 1);
    int sid = 0;
    const auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), sid);
    // Parsing stops at the first character that is no digit, so "12_old" is refused here, as are
    // an empty name and a number too large for int.
    if (error != std::errc() || end != name.data() + name.size()) return;
    if (kind == Kind::Unit && Templates::Get().HasComponent(templateName, "RoadConfigData")) return;
    _unitUniquePrefabsDic.try_emplace(sid, templateName);
}

const std::string* UnitsList::GetUniqueUnitPrefab(int sid) const {
    const auto found = _unitUniquePrefabsDic.find(sid);
    return found == _unitUniquePrefabsDic.end() ? nullptr : &found->second;
}
