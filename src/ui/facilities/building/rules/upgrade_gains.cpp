/*
 * Works out what the next level of a unit brings, for the upgrade panel. GetUpgradeGains tries a
 * boost, newly unlocked recipes, higher income, the size of a zone and the buildings that a town
 * hall opens; each helper returns an empty optional when its subject does not apply. If none of
 * them answers, the general profit from the shop data takes their place. The income part compares
 * the present level with the next one, read as Level(0) and Level(1), and treats a building site
 * as a level that gives nothing.
 */
#include "ui/facilities/building/rules/upgrade_gains.h"

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/world_structure_model.h"
#include "ui/facilities/building/rules/recipe_cards.h"
#include "ui/facilities/houses/building_promise.h"
#include "units/unit_base.h"
#include "world/world_manager.h"

namespace {

// ---- workshops and fields

std::optional<BoostPanel::Params> GetBoostParams(const UnitBase& unit) {
    const bool hasRecipes = unit.Class() == UnitClass::BuildingUnit || unit.Class() == UnitClass::FieldUnit;
    // The boost is announced just for workshops and fields, and just on the step for which
    // IsPreLimitLevel holds.
    if (!hasRecipes || !unit.UnitAdminData->IsPreLimitLevel()) return {};
    return BoostPanel::Params{unit.UnitData.SId(), PointerHelper::LoadLocale("flash:1570180570"),
                              Replace(PointerHelper::LoadLocale("flash:1570180659"), "%d", "25%")};
}

bool PaysCoins(const CraftingDataItem& recipe) {
    return recipe.OutMaterialId == WorldManager::WorldData().Constant.Coins;
}

std::optional<UnlockItem::Params> GetUnlockItem(const CraftingDataItem& recipe) {
    // For coins the coin material itself is looked up; other recipes go by the material that
    // stands for them in pictures.
    const int shown = PaysCoins(recipe) ? recipe.OutMaterialId : recipe.OutViewId();
    const MaterialDataItem* material = AdminDataHelper::GetMaterialData(shown);
    // An unknown material is logged and gives no item, so the caller leaves this recipe out and
    // goes on with the next.
    if (!material) {
        Log::Error("There is incorrect preview for craft {} - {}", recipe.formulaId, shown);
        return {};
    }
    const std::string picture = PaysCoins(recipe) ? "QX_coins_7_0" : material->Preview;
    // The item keeps a pointer to the recipe, which must outlive the panel. That holds for recipes
    // from RecipesOf, as these point into the design data.
    return UnlockItem::Params{PointerHelper::LoadSprite(picture, AtlasPackingTag::IC), &recipe};
}

std::optional<UnlockPanel::Params> GetUnlockParams(const UnitBase& unit) {
    const int level = unit.UnitData.Level();
    UnlockPanel::Params params;
    for (const auto& [from, recipe] : UnitCraftingInfoService::RecipesOf(unit.UnitAdminData->AdminData)) {
        // The first recipe of the present level gives the values before the upgrade; a count of 0
        // means that none has been taken yet. For a unit of level 2, a recipe of level 2 is used
        // here, those of level 3 become items, and one of level 4 is passed over.
        if (from == level && params.BeforeProfitCommercial == 0) {
            params.BeforeProfitCommercial = recipe->CountMaterial;
            params.PeriodBefore = recipe->CraftingTime;
        }
        if (from != level + 1) continue;
        if (const auto item = GetUnlockItem(*recipe)) params.Items.push_back(*item);
        params.UnlockHeader = PaysCoins(*recipe) ? "" : PointerHelper::LoadLocale("flash:1604572591");
    }
    // Without an item the whole panel is dropped, along with the values noted above. The line
    // below relies on this, since front() needs at least one item.
    if (params.Items.empty()) return {};

    const CraftingDataItem& first = *params.Items.front().CraftingData;
    params.IsNeedShowProfit = true;
    // The comparison of coin profits is meant for workshops whose first new recipe pays coins. The
    // first item alone supplies the values after the upgrade, even when several recipes are
    // unlocked.
    params.IsVisibleCommercialProfit = PaysCoins(first) && unit.Class() == UnitClass::BuildingUnit;
    params.AfterProfitCommercial = params.ProfitCraft = first.CountMaterial;
    params.PeriodAfter = first.CraftingTime;
    params.ProfitCraftIcon = IconHelper::LoadIcon(first.OutMaterialId);
    return params;
}

// ---- zones and the town hall

std::optional<ZoneSizePanel::Params> GetZoneSizeParams(const UnitBase& unit) {
    const auto* zone = unit.UnitAdminData->AdminDataByCast<ZoneAdminItem>();
    if (!zone) return {};
    const WorldStructureDataTerritory* territory = nullptr;
    if (const WorldStructureDataItem* world = WorldManager::GetCurrentStructureItem())
        for (const WorldStructureDataTerritory& one : world->Territories)
            if (one.OrderId == unit.UnitData.ZoneOrder()) territory = &one;
    // Either source is enough for a size: a territory in the current world or a size for view in
    // the zone's own data. The panel is left out when both are missing.
    if (!territory && zone->ZoneSizeForView == 0) return {};
    constexpr int Digits = 9;
    const int size = zone->ShownSize(territory ? territory->Size : 0);
    return ZoneSizePanel::Params{zone->sId, PointerHelper::LoadSprite(IconHelper::GetSpriteName(zone->sId)),
                                 ObjectExtensions::Abbreviate(size, Digits) + " m<sup>2</sup>"};
}

std::optional<UnlockedInfrastructurePanel::Params> GetUnlockedInfrastructureParams(const UnitBase& unit) {
    const int hall = unit.UnitData.SId();
    if (!AdminDataHelper::IsCityHall(hall)) return {};
    const auto waitsForNextLevel = [&](const InfrastructureRequirement& need) {
        // Only a need for exactly the next level counts. For a hall of level 3, a need of 4 is
        // listed; a need of 3 is already met and a need of 5 is still too far off.
        return need.Sid == hall && need.Level == unit.UnitData.Level() + 1;
    };
    UnlockedInfrastructurePanel::Params params;
    // What a building requires is read from its first level, the one that has to be built; items
    // without levels are skipped first because front() needs one.
    for (const ShopUnitDataItem& item : PointerHelper::LoadModel<ShopUnitDataModel>()->GetCollection())
        if (!item.UnitInstance.empty() && waitsForNextLevel(item.UnitInstance.front().InfrastructureRequirements))
            params.UnlockUnits.push_back(
                {IconHelper::LoadSprite(item.Sid), PointerHelper::LoadTitle(item.Sid), item.Sid});
    for (const ZoneAdminItem& zone : PointerHelper::LoadModel<ZoneDataModel>()->GetCollection()) {
        if (zone.Levels.empty() || !waitsForNextLevel(zone.Levels.front().InfrastructureRequirements)) continue;
        params.TerritorySid = zone.sId;
        // The panel has room for a single territory, so the search ends at the first zone that
        // fits.
        break;
    }
    if (params.UnlockUnits.empty() && params.TerritorySid == UnlockedInfrastructurePanel::NoZone) return {};
    const int count = int(params.UnlockUnits.size());
    params.Description = fmt::format("+{} {}", count, CountedWords::Counted("flash:1507638582366", count));
    params.Image = IconHelper::LoadSprite(hall);
    return params;
}

/// The present and the next level of a building whose levels are of type `T`. The present level of a building site
/// gives nothing.
template <class T>
struct LevelStep {
    // Before is a copy, so callers can read it without a null test even for a building site. After
    // is also null when there is no next level, and must be tested before use.
    explicit LevelStep(const AdminUnitController& admin) : After(dynamic_cast<const T*>(admin.Level(1))) {
        if (const auto* present = dynamic_cast<const T*>(admin.Level(0))) Before = *present;
    }
    T Before;
    const T* After;  // null when the building's levels are of another type
};

}  // namespace

const char* ChanceWording(const GoldenIncome& income) {
    // A chance of 60 gives "0-%d", as the payment may fail to come; a chance of 100 gives "%d".
    // Both are literals, so the pointer may be kept for good.
    return income.Probability < 100 ? "0-%d" : "%d";
}

UpgradeInfoParams GetUpgradeGains(const UnitBase& unit) {
    using PointerHelper::LoadLocale;
    const AdminUnitController& admin = *unit.UnitAdminData;
    UpgradeInfoParams params;
    params.Title = unit.Class() == UnitClass::ZoneUnit
                       ? LoadLocale("flash:1570621922")
                       : LoadLocale("flash:1499691530670") + " " + CountedWords::Level(unit.UnitData.Level() + 1);
    if (admin.IsPreLimitLevel())
        params.Bs = PointerHelper::LoadSprite(admin.AdminData.DonatePreview, AtlasPackingTag::BS);
    params.BoostParams = GetBoostParams(unit);
    params.UnlockParams = GetUnlockParams(unit);
    params.IncomeParams = UpgradeIncomeSubService::GetIncomeParams(admin);
    params.ZoneSizeParams = GetZoneSizeParams(unit);
    params.InfraParamsView = GetUnlockedInfrastructureParams(unit);
    // The general profit is a last resort. A new kind of gain must be added to this test as well,
    // or it would appear together with that profit.
    if (!params.BoostParams && !params.UnlockParams && !params.IncomeParams && !params.ZoneSizeParams &&
        !params.InfraParamsView)
        params.ProfitParams = UpgradeProfitSubService::GetParams(unit);
    params.IsUpgrading = unit.IsUpgrade();
    return params;
}

std::optional<ProgressionIncomePanel::Params> UpgradeIncomeSubService::GetIncomeParams(
    const AdminUnitController& admin) {
    const auto& world = WorldManager::WorldData().Constant;
    ProgressionIncomePanel::Params params;
    int periodBefore = 0, periodAfter = 0;
    const auto add = [&](int sid, int before, int after, int iconSid = 0) {
        // A gain of 0 after the upgrade gets no row, even if there was something before. An
        // iconSid of 0 means that the icon follows the sid.
        if (after != 0) params.Items.push_back({IconHelper::LoadIcon(iconSid ? iconSid : sid), before, after, sid});
    };
    // The next level's type picks the block that applies; a block for another type finds After
    // null and is skipped.
    if (const LevelStep<DecoreLevelItem> step(admin); step.After)
        add(world.Happiness, step.Before.HappinessAmount, step.After->HappinessAmount);
    if (const LevelStep<StoreHouseLevelItem> step(admin); step.After)
        add(StockManager::Volume, step.Before.Capacity, step.After->Capacity);
    if (const LevelStep<LivingLevelItem> step(admin); step.After) {
        add(StockManager::Workers, step.Before.TechnoAmount, step.After->TechnoAmount);
        // The picture of the coins comes from the kind of dwelling, while the row itself is
        // counted under the world's coins.
        add(world.Coins, step.Before.CoinAmount, step.After->CoinAmount,
            admin.AdminDataByCast<LivingAdminItem>()->Coins);
        periodBefore = step.Before.Duration;
        periodAfter = step.After->Duration;
    }
    if (const LevelStep<GoldenLevelItem> step(admin); step.After) {
        for (const GoldenIncome& income : step.After->Income) {
            // This test must stay ahead of the add call, which makes no row for a count of 0.
            // Without it, back() below would reach the row of another income, or an empty list.
            if (income.Count == 0) continue;
            // Incomes are paired by sid, not by position. If the present level pays 10 at a chance
            // of 50 and the next 12 at 100, the row goes from 10 to 12, with "0-%d" before and
            // "%d" after. An income that is new starts from 0 and keeps the default wording
            // before.
            const auto before = std::ranges::find(step.Before.Income, income.Sid, &GoldenIncome::Sid);
            const bool wasPaid = before != step.Before.Income.end();
            add(income.Sid, wasPaid ? before->Count : 0, income.Count);
            if (wasPaid) params.Items.back().WordingBefore = ChanceWording(*before);
            params.Items.back().WordingAfter = ChanceWording(income);
        }
        periodBefore = step.Before.Duration;
        periodAfter = step.After->Duration;
    }
    // A changed period alone does not make a panel. This return also guards the front() calls
    // below.
    if (params.Items.empty()) return {};

    params.Title = PointerHelper::LoadLocale("flash:1493974923932");
    params.SId = params.Items.front().Sid;
    // The size must be tested before the row for the period is added; otherwise a single income
    // with a new period would count as two rows and lose its large image.
    if (params.Items.size() == 1) params.Image = params.Items.front().Icon;
    // Going from 3600 to 1800 seconds adds a row, while an equal period adds none.
    if (periodAfter != periodBefore)
        params.Items.push_back(ProgressionMaterialItem::Params::Period(periodBefore, periodAfter));
    return params;
}

std::optional<ProfitPanel::Params> UpgradeProfitSubService::GetParams(const UnitBase& unit) {
    const auto& shop = *PointerHelper::LoadModel<ShopUnitDataModel>();
    const int sid = unit.UnitData.SId();
    // A unit that the shop does not list has no profit to show, and GetItem is called only after
    // this test.
    if (!shop.IsContains(sid)) return {};
    const std::string text = PromiseOf(sid);
    // The first profit is shown if its count is not 0. Otherwise the building's own picture and
    // sid stand in, with the same text.
    if (const auto& profit = shop.GetItem(sid)->Profit; !profit.empty() && profit.front().Count != 0)
        return ProfitPanel::Params{IconHelper::LoadIcon(profit.front().Sid), profit.front().Sid, text};
    return ProfitPanel::Params{IconHelper::LoadSprite(sid), sid, text};
}
