/*
 * Derives from a unit's class, level and stage which panels its window offers and which one opens
 * first, and separately builds the window's heading. The panel flags depend on one another:
 * whether crafting is offered is settled first, information is offered only where crafting is not,
 * and the opening panel is chosen last.
 */
#include "ui/facilities/building/rules/unit_service.h"

#include "engine/core/text/strings.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"

UnitInteractionV3UnitService::Params UnitInteractionV3UnitService::GetParams(const UnitBase& unit) {
    using enum UnitClass;
    using enum ActivePanelFromStart;
    const auto isOneOf = [&](auto... families) { return ((unit.Class() == families) || ...); };
    const bool isBuilt = unit.UnitData.Level() > 0, isIdle = unit.IsSimpleStage();
    // IsCrafting also holds for dwellings and golden units while they earn. They keep their
    // information and upgrade panels then, whereas a swap house at work keeps just the upgrade.
    const bool isEarning = unit.IsCrafting() && isOneOf(LivingUnit, GoldenUnit);
    const bool isTrading = unit.IsCrafting() && isOneOf(SwapHouseUnit);

    Params params{.IsCrafting = unit.IsCrafting()};
    params.IsNeedCraft = isBuilt && isOneOf(BuildingUnit, FieldUnit) && (isIdle || unit.IsCrafting());
    params.IsNeedInfo = isBuilt && !params.IsNeedCraft && !isOneOf(ZoneUnit, CityHallUnit) && (isIdle || isEarning);
    params.IsNeedUpgrade = unit.UnitAdminData->IsCanUpgrade() && (isIdle || unit.IsUpgrade() || isEarning || isTrading);
    // A running upgrade or a building site comes before the other choices. A city hall has neither
    // a craft nor an information panel, so at its last level it falls back to Default.
    if (params.IsNeedUpgrade && (unit.IsUpgrade() || !isBuilt))
        params.FromStart = Upgrade;
    else if (isOneOf(CityHallUnit))
        params.FromStart = unit.UnitAdminData->IsLimitLevel() ? Default : Upgrade;
    else
        params.FromStart = params.IsNeedCraft ? Crafting : Info;
    return params;
}

UnitInteractionV3TitleService::Params UnitInteractionV3TitleService::GetParams(const UnitBase& unit,
                                                                               const char* levelKey) {
    const UnitData& record = unit.UnitData;
    const UnitAdminItem& kind = unit.UnitAdminData->AdminData;
    Params params{.Title = PointerHelper::LoadLocale(kind.Title), .IsEnable = !unit.IsUpgrade()};
    if (DebugOptions::Current().ShowSidsInTitles)
        params.Title.insert(
            0, fmt::format("Id/Sid/Pos(x,y) - ({}/{}/({},{}))", record.Id(), record.SId(), record.X(), record.Y()));
    if (record.Level() != 0) {
        const std::string word = PointerHelper::LoadLocale(levelKey), level = std::to_string(record.Level());
        // The text may or may not have a place for the number: with level 3, "Level %d" and
        // "Level" both become "Level 3".
        params.Level = word.find("%d") == word.npos ? word + " " + level : Replace(word, "%d", level);
        if (kind.LevelsCount() > 1 && unit.UnitAdminData->IsLimitLevel())
            params.Level = Replace(PointerHelper::LoadLocale("building:highestLevel"), "%level", params.Level);
    }
    // The name of the shop section serves as the name of its sprite. An invisible section leaves
    // the icon null.
    for (const auto& [name, section] : Names(kind.MarketId))
        if (section == kind.MarketId && section != ShopUnitSection::Invisible)
            params.Icon = PointerHelper::LoadSprite(std::string(name), AtlasPackingTag::IC);
    return params;
}
