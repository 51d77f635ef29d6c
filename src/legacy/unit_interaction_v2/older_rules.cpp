#include "legacy/unit_interaction_v2/older_rules.h"

#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "foundation/text/string_extension.h"
#include "gamedata/economy/crafting_data_model.h"
#include "gamedata/units/facility_kinds.h"

namespace {

/// True for shops of the newer kinds, which pay a random income that the older building window cannot show.
bool PaysUnknownIncome(const UnitBase& unit) {
    return unit.Class() == UnitClass::GoldenUnit && unit.UnitAdminData->AdminData.RawType != "Golden";
}

/// Adds what a bookshop pays to the older building window. A bookshop pays a few times, and is then a decoration.
void AddBookerPayments(UnitInteractionV3InfoService::Params& params, const UnitInteractionV3InfoService& service) {
    const UnitBase& unit = *service.Unit();
    const auto* house = unit.UnitAdminData->AdminDataByCast<BookerHouseAdminItem>();
    if (!house) return;
    if (params.SimpleIncomeParams) params.Title = PointerHelper::LoadLocale("flash:1574952108");
    if (house->Reward.size() == 1 && unit.UnitData.Capacity() < house->NumberOfReward) {
        const ScriptableIntInt& reward = house->Reward.front();
        params.TimeIncomeParams = {{{.Icon = IconHelper::LoadIcon(reward.Key),
                                     .Time = StringExtension::ToStringWithShortFormat(house->Time),
                                     .Sid = reward.Key,
                                     .Amount = reward.Value,
                                     .IsNeedTime = true}}};
    }
    if (unit.IsCrafting() && house->Time != 0)
        params.TimeParams = {StringExtension::ToClock(house->Time), service.GetTickParams(house->Time)};
}

/// Shows an upgrade's unlocked goods with their own icons; the newer window shows coins for goods sold at once.
void ShowGoods(UnlockPanel::Params& unlocked) {
    unlocked.IsNeedShowProfit = false;
    unlocked.UnlockHeader = PointerHelper::LoadLocale("flash:1604572591");
    for (UnlockItem::Params& item : unlocked.Items) {
        item.Sid = item.CraftingData->OutViewId();
        item.Sprite = IconHelper::LoadIcon(item.Sid);
    }
}

void ShowNeed(InfrastructureRequirementsPanel::Params& need) {
    const bool isShort = need.UnitsCount < need.RequirementsCount;
    need.Count = fmt::format(
        "{}/{}", isShort ? StringColorExtension::ToLightRed(need.UnitsCount) : std::to_string(need.UnitsCount),
        need.RequirementsCount);
}

}  // namespace

UnitInteractionV3UnitService::Params UnitInteractionV2SideService::GetParams(const UnitBase& unit) {
    auto params = UnitInteractionV3UnitService::GetParams(unit);
    if (unit.Class() == UnitClass::SwapHouseUnit && unit.IsCrafting()) params.IsNeedUpgrade = false;
    // Shows the info tab for a bookshop that still pays, which has a window of its own in the newer interface.
    if (unit.Class() == UnitClass::BookerHouseUnit && unit.IsCrafting()) params.IsNeedInfo = true;
    return params;
}

UnitInteractionV3TitleService::Params UnitInteractionV2TitleService::GetParams(const UnitBase& unit) {
    auto params = UnitInteractionV3TitleService::GetParams(unit, "flash:1501490370011");
    if (!params.Level.empty()) params.Title += " " + params.Level;
    return params;
}

UnitInteractionV3InfoService::Params UnitInteractionV2InfoService::GetParams(
    const UnitInteractionV3InfoService& service) {
    const UnitBase& unit = *service.Unit();
    auto params = service.GetParams();
    if (PaysUnknownIncome(unit)) {
        params.IncomeParams.reset();
        params.TimeIncomeParams.reset();
    }
    if (params.SimpleIncomeParams && unit.GetCapacityAmount(false) == 0) params.SimpleIncomeParams.reset();
    AddBookerPayments(params, service);
    return params;
}

std::optional<UnitInteractionV3CraftService::Params> UnitInteractionV2CraftService::GetParams(
    UnitInteractionV3CraftService& service) {
    auto params = service.GetParams();
    if (!params) return {};
    for (RecipeCardParams& card : params->Elements) {
        // Shows the recipe's full time: the older window does not know that buildings of the last level are faster.
        const int seconds = PointerHelper::LoadData<CraftingDataModel>(card.FormulaId)->CraftingTime;
        TimePanel::Params& time = card.Recipe.TimeParams;
        if (seconds != 0) time.InitText = StringExtension::ToClock(seconds);
        if (time.TickTimeTextParams) time.TickTimeTextParams->ProcessTime = seconds;
    }
    return params;
}

UnitInteractionV3UpgradeService::Params UnitInteractionV2UpgradeService::GetParams(
    UnitInteractionV3UpgradeService& service) {
    const UnitBase& unit = *service.Unit();
    const AdminUnitController& admin = *unit.UnitAdminData;
    auto params = service.GetParams();
    UpgradeInfoParams& gains = params.InfoParams;
    const UnitLevelItem *now = admin.Level(0), *next = admin.Level(1);
    const bool looksOtherwise = !now || !next || now->View != next->View;
    if (!looksOtherwise || unit.Class() == UnitClass::CityHallUnit) gains.Bs = nullptr;
    if (gains.UnlockParams) ShowGoods(*gains.UnlockParams);
    if (gains.IncomeParams) {
        auto& items = gains.IncomeParams->Items;
        std::erase_if(items, [](const auto& item) { return item.Before == item.After; });
        gains.IncomeParams->Image = nullptr;  // there is no room for a picture
        if (items.empty() || PaysUnknownIncome(unit)) gains.IncomeParams.reset();
    }
    if (params.CostParams.InfraParams) ShowNeed(*params.CostParams.InfraParams);
    // Leaves out a cost that is paid in bucks, since the button shows it.
    if (UpgradeCostSubService::IsDonateStage(unit)) params.CostParams.CostParams.reset();
    params.IsNeedInstantlyButton = false;
    return params;
}
