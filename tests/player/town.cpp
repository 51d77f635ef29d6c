/*
 * Answers from the live managers what a player could buy, improve, make or place right now. No
 * result is kept between calls, so an answer holds only until the town changes. Reach is the
 * common filter: the price search and the recipe lookups count a building only if it passes
 * `IsWithinReach`. Recipes are looked up both ways, from a recipe to the kinds and levels that
 * know it, and from one unit to what it knows at its level.
 */
#include "player/town.h"

#include <fmt/format.h>

#include <algorithm>
#include <glm/geometric.hpp>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/levelled_kinds.h"
#include "shop/lock_check_service.h"
#include "shop/shop_manager.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"

namespace {
// Either proof is enough: a unit may stand here without being sold, or be sold without having been
// built yet.
bool IsOfThisWorld(int sid) {
    return UnitsManager::IsExistInWorldBySid(sid) ||
           std::ranges::any_of(ShopManager::OrderedByTabsShopUnitData(), [&](const auto& tab) {
               return std::ranges::count(tab.second, sid, &ShopUnitDataItem::Sid) > 0;
           });
}
}  // namespace

// An unknown sid gives false, and so does a zone that cannot say whether it is open.
bool Town::IsOpenZone(int sid) {
    const UnitBase* zone = UnitsManager::GetZone.GetZoneUnitBySid(sid);
    return zone && zone->UnitData.IsZoneOpen().value_or(false);
}
std::string Town::TitleOf(int sid) {
    return fmt::format("{} ({})", PointerHelper::LoadTitle(sid), sid);
}
int Town::Stock(int sid) {
    return StockManager::Data().Count(sid);
}
int Town::Coins() {
    return WorldManager::WorldData().Constant.Coins;
}
// Takes the maximum over unlocked shop items and possible upgrades, zones among them. Only the
// coin part of a price counts: 50 coins and 3 of some material count as 50. It stays 0 when
// nothing on offer costs coins.
int Town::DearestOffer() {
    int dearest = 0;
    const auto look = [&](const std::vector<ScriptableIntInt>& cost) {
        for (const auto& [sid, count] : cost)
            if (sid == Coins()) dearest = std::max(dearest, count);
    };
    for (const auto& [tab, items] : ShopManager::OrderedByTabsShopUnitData())
        for (const ShopUnitDataItem& item : items)
            if (const UnitInstance* next = ShopManager::GetShopUnitDataInstance(item, false);
                next && !ShopLocks::Of(item, *next).IsLocked())
                look(next->Cost);
    for (const UnitBase* unit : UnitsManager::GetMany.All()) {
        if (!unit->UnitAdminData || unit->Class() == UnitClass::ResourcedUnit || !IsWithinReach(*unit)) continue;
        // Both tests must pass before `Level(1)` is dereferenced below.
        if (unit->UnitAdminData->AdminData.LevelsCount() == 0 || !unit->UnitAdminData->IsCanUpgrade()) continue;
        const UnitLevelItem& next = *unit->UnitAdminData->Level(1);
        const InfrastructureRequirement& infra = next.InfrastructureRequirements;
        const auto isEnough = [&](const UnitBase* other) { return other->UnitData.Level() >= infra.Level; };
        // With a requirement of three units at level 2, two such units within reach give 2 < 3 and
        // the upgrade is no offer yet. An incorrect requirement bars nothing.
        if (infra.IsCorrect() && std::ranges::count_if(UnitsOf({infra.Sid}), isEnough) < infra.Count) continue;
        const auto* zone = unit->UnitAdminData->AdminDataByCast<ZoneAdminItem>();
        // A zone is on offer only beside an open one; with no surrounding areas `none_of` is true,
        // and it is passed over.
        if (zone && std::ranges::none_of(zone->SurroundingAreas, IsOpenZone)) continue;
        look(next.Cost);
    }
    return dearest;
}

// Zones and bridges pass without a look at the territory. Any other unit needs a
// `ReplaceComponent` to tell where it stands, and without one it is out of reach.
bool Town::IsWithinReach(const UnitBase& unit) {
    if (unit.Class() == UnitClass::ZoneUnit || unit.Class() == UnitClass::BridgeUnit) return true;
    return unit.ReplaceComponent && !unit.ReplaceComponent->OnUndiscoveredTerritory();
}
Units Town::UnitsOf(const std::vector<int>& kinds) {
    Units units;
    for (const int sid : kinds)
        for (UnitBase* unit : UnitsManager::Cache().BySid(sid))
            if (IsWithinReach(*unit)) units.push_back(unit);
    return units;
}

// Gives one entry for each level that lists the recipe, so a kind can come up more than once. A
// building level holds a list of recipes and a field level a single one, hence the two loops.
std::vector<Town::Source> Town::SourcesOf(int recipe) {
    std::vector<Source> sources;
    const auto* buildings = PointerHelper::LoadModel<BuildingDataModel>();
    for (const int sid : buildings->GetProductionSources(recipe))
        for (const auto& [level, recipes] : PointerHelper::LoadData<BuildingDataModel>(sid)->AllRecipes())
            if (std::ranges::count(recipes, recipe)) sources.push_back({sid, level});
    for (const int sid : PointerHelper::LoadModel<FieldDataModel>()->GetProductionSources(recipe))
        for (const auto& [level, grown] : PointerHelper::LoadData<FieldDataModel>(sid)->AllRecipes())
            if (grown == recipe) sources.push_back({sid, level});
    std::erase_if(sources, [](const Source& source) { return !IsOfThisWorld(source.Sid); });
    return sources;
}

// For a source at level 3, a building at level 2 does not know the recipe and one at level 3 does.
bool Town::IsKnown(int recipe) {
    return std::ranges::any_of(SourcesOf(recipe), [](const Source& source) {
        const auto knows = [&](const UnitBase* unit) { return unit->UnitData.Level() >= source.Level; };
        return std::ranges::any_of(UnitsOf({source.Sid}), knows);
    });
}

// `UnitAdminData` must not be null. A unit that is neither building nor field gives an empty list,
// and a recipe listed at two levels appears twice.
std::vector<int> Town::RecipesOf(const UnitBase& unit) {
    std::vector<int> known;
    const auto addFrom = [&](const auto* kind, auto add) {
        if (!kind) return;
        for (const auto& [level, recipes] : kind->AllRecipes())
            if (level <= unit.UnitData.Level()) add(recipes);
    };
    addFrom(unit.UnitAdminData->AdminDataByCast<BuildingAdminItem>(),
            [&](const std::vector<int>& recipes) { known.insert(known.end(), recipes.begin(), recipes.end()); });
    addFrom(unit.UnitAdminData->AdminDataByCast<FieldAdminItem>(), [&](int recipe) { known.push_back(recipe); });
    return known;
}

// Searches the whole grid with a margin of 4, then 2, then none; a wide margin wins even over a
// nearer place with a narrow one. For a size of 6 by 6 and a margin of 4 it asks for 14 by 14
// cells, starting 4 before `cell`. The result is the corner of the building, not of the margin.
std::optional<Int2> Town::PlaceNear(Int2 at, Int2 size) {
    for (const int path : {4, 2, 0}) {
        std::optional<Int2> best;
        const auto distance = [&](Int2 to) { return glm::length(Vec2(to - at)); };
        Int2 cell(0);
        for (cell.x = 0; cell.x < GridManager::Size().x; cell.x += GridManager::ScaleCoef)
            for (cell.y = 0; cell.y < GridManager::Size().y; cell.y += GridManager::ScaleCoef)
                if ((!best || distance(cell) < distance(*best)) &&
                    GridManager::IsThereAnyPlaceOnGrid(cell - Int2(path), size + Int2(2 * path)))
                    best = cell;
        if (best) return best;
    }
    return std::nullopt;
}
