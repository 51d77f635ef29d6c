/*
 * Prepares the cost column of the upgrade panel and the request to buy what is lacking.
 * GetCostParams joins the price, the buildings required, the city hall that a zone needs and the
 * duration, each worked out by a function of its own. GetReqs is the one source of the price: the
 * column, the bucks test and the purchase request all go through it, so they agree as long as the
 * unit's level does not change between the calls.
 */
#include "ui/facilities/building/rules/upgrade_cost.h"

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "gamedata/units/facility_kinds.h"
#include "server/time/unix_time.h"
#include "units/activities/upgrade_activity.h"
#include "units/units_manager.h"

namespace UpgradeCostSubService {
namespace {

std::optional<InfrastructureRequirementsPanel::Params> GetInfraParams(const UnitBase& unit,
                                                                      std::function<void()> search) {
    using PointerHelper::LoadLocale;
    using namespace StringColorExtension;
    const UnitLevelItem* next = unit.UnitAdminData->Level(1);
    // There is nothing to show without a next level, and a sid of 0 marks a level that requires no
    // other building.
    if (!next || next->InfrastructureRequirements.Sid == 0) return {};
    const InfrastructureRequirement& need = next->InfrastructureRequirements;
    const int count = UpgradeActivityBase::CountMeeting(need);
    // With 1 building of the 3 needed, the text reads 1/3 with the 1 in the colour for a short
    // price, and the search is asked for. With 3 of 3 the first number takes the other colour and
    // no search is needed.
    const bool isShort = count < need.Count;
    return InfrastructureRequirementsPanel::Params{
        .UnitsCount = count,
        .RequirementsCount = need.Count,
        .SId = need.Sid,
        .isNeedSearch = isShort,
        .Required = LoadLocale("flash:1565882202"),
        .Reqs = LoadLocale("flash:1554546963") + " " + CountedWords::Level(need.Level),
        .Count = fmt::format("{}/{}", (isShort ? ToRedPrice : ToGreenPrice)(std::to_string(count)), need.Count),
        .BsSprite = IconHelper::LoadSprite(need.Sid),
        .Search = std::move(search)};
}

std::optional<UpgradeCostParams::CityHall> GetCityHallParams(const UnitBase& unit) {
    const auto* zone = unit.UnitAdminData->AdminDataByCast<ZoneAdminItem>();
    if (!zone || zone->Levels.empty()) return {};
    // A zone's requirement is read from its first level, whatever level the unit has now.
    const InfrastructureRequirement& need = zone->Levels.front().InfrastructureRequirements;
    if (need.Sid == 0 || !AdminDataHelper::IsCityHall(need.Sid)) return {};
    // The hall may not be found, so the pointer is tested before its level is read; a missing hall
    // counts as not meeting the requirement. A hall of level 4 fails a need of 5, and one of level
    // 5 meets it.
    const UnitBase* hall = UnitsManager::GetSingle.BySid(need.Sid);
    const std::string text = Replace(PointerHelper::LoadLocale("flash:1561041840"), "%d", std::to_string(need.Level));
    return UpgradeCostParams::CityHall{.CityHallSid = need.Sid,
                                       .CityHallLevel = need.Level,
                                       .CityHallText = Replace(text, "%s", PointerHelper::LoadTitle(need.Sid)),
                                       .CityHallIsOk = hall && hall->UnitData.Level() >= need.Level};
}

}  // namespace

UpgradeCostParams GetCostParams(const UnitBase& unit, std::function<void()> searchByInfra) {
    std::optional<IconFieldPanel::Params> fields;
    // At the last level the optional stays empty and no price is asked for.
    if (!unit.UnitAdminData->IsLimitLevel())
        fields = {CanvasFieldHelper::GetParams(ScriptableListHelper::ToDictionarySafe(GetReqs(unit)))};
    return {.CostParams = std::move(fields),
            .IsCollapsed = unit.IsUpgrade(),
            .InfraParams = GetInfraParams(unit, std::move(searchByInfra)),
            .CityHallParams = GetCityHallParams(unit),
            .ProcessTime = GetProcessTime(unit)};
}

std::vector<ScriptableIntInt> GetReqs(const UnitBase& unit) {
    return UpgradeActivityBase::PriceOfNextLevel(unit);
}

std::vector<ScriptableIntInt> GetSpecialReqs(const UnitBase& unit) {
    // The cast gives null both for a unit that is not a zone and when there is no next level; the
    // list is then empty.
    const auto* next = dynamic_cast<const ZoneLevelItem*>(unit.UnitAdminData->Level(1));
    return next ? next->SpecialCost : std::vector<ScriptableIntInt>();
}

bool IsDonateStage(const UnitBase& unit) {
    return CheckService::Sum(GetReqs(unit), StockManager::Bucks) > 0;
}

std::string GetProcessTime(const UnitBase& unit) {
    const UnitLevelItem* next = unit.UnitAdminData->Level(1);
    const bool isAtOnce = PlayState::IsTutorialActive();  // a tutorial does not let the player wait
    // The same fixed text covers three cases: no next level, an upgrade time of 0, and an active
    // tutorial. The null test must stay ahead of the read of UpgradeTime.
    return next && next->UpgradeTime > 0 && !isAtOnce ? UnixTime::SecondsToShortDate(next->UpgradeTime)
                                                      : PointerHelper::LoadLocale("flash:1503302761287");
}

PurchasingService::ExternalParams PurchasingExternalParams(const UnitBase& unit) {
    PurchasingService::ExternalParams request;
    // The price is taken when the request is built, so a request kept past a change of level would
    // hold the old one.
    request.Requirements = GetReqs(unit);
    request.SpecialRequirements = GetSpecialReqs(unit);
    request.TransactionContext.Target = unit.UnitData.SId();
    return request;
}

}  // namespace UpgradeCostSubService
