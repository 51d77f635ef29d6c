/*
 * Answers which recipes a building or field has, which kinds offer a given recipe, and what a
 * golden building pays. The recipe lookups scan the levels anew at each call, so they return fresh
 * copies and keep no index that could go stale.
 */
#include "gamedata/units/levelled_kinds.h"

#include <algorithm>

#include "engine/core/random.h"

OrderedMap<int, std::vector<int>> BuildingAdminItem::AllRecipes() const {
    OrderedMap<int, std::vector<int>> recipes;
    for (const BuildingLevelItem& level : Levels)
        if (!level.CraftIds.empty()) recipes[level.Id] = level.CraftIds;
    return recipes;
}

std::optional<std::vector<int>> BuildingDataModel::GetRecipes(int sid) const {
    const BuildingAdminItem* kind = GetItem(sid);
    if (!kind) return std::nullopt;
    std::vector<int> recipes;
    // Keeps the order of first appearance: levels with {1, 2} and {2, 3} give 1, 2, 3. A known
    // kind without recipes gives an empty list, not `nullopt`.
    for (const BuildingLevelItem& level : kind->Levels)
        for (const int recipe : level.CraftIds)
            if (std::ranges::find(recipes, recipe) == recipes.end()) recipes.push_back(recipe);
    return recipes;
}

std::vector<int> BuildingDataModel::GetProductionSources(int recipe) const {
    std::vector<int> kinds;
    const auto knows = [&](const BuildingLevelItem& level) { return std::ranges::count(level.CraftIds, recipe) > 0; };
    for (const BuildingAdminItem& kind : Items())
        if (std::ranges::any_of(kind.Levels, knows)) kinds.push_back(kind.sId);
    return kinds;
}

OrderedMap<int, int> FieldAdminItem::AllRecipes() const {
    OrderedMap<int, int> recipes;
    for (const FieldLevelItem& level : Levels)
        if (level.CraftId) recipes[level.Id] = level.CraftId;
    return recipes;
}

std::vector<int> FieldDataModel::GetProductionSources(int recipe) const {
    std::vector<int> kinds;
    // Counts levels but adds the kind once, however many of them grow the crop.
    for (const FieldAdminItem& kind : Items())
        if (std::ranges::count(kind.Levels, recipe, &FieldLevelItem::CraftId)) kinds.push_back(kind.sId);
    return kinds;
}

OrderedMap<int, int> GoldenLevelItem::CalculatedIncome() const {
    OrderedMap<int, int> income;
    // Each part has its own draw, so one period may pay several parts or none. Parts with the same
    // sid add up: 2 and 3 make 5.
    for (const GoldenIncome& part : Income)
        if (Random::Get().Int(0, 100) < part.Probability) income[part.Sid] += part.Count;
    return income;
}

std::vector<int> StoreHouseDataModel::AllSids() const {
    std::vector<int> sids;
    for (const StoreHouseAdminItem& kind : Items()) sids.push_back(kind.sId);
    return sids;
}
