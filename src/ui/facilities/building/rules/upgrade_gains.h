#pragma once
#include "ui/facilities/building/widgets/city_hall_unlocks.h"
#include "ui/facilities/building/widgets/gain_panels.h"
#include "ui/facilities/building/widgets/time_panel.h"

class AdminUnitController;
class UnitBase;
struct GoldenIncome;

/// What a building's next level brings: the data of the upgrade panel's info column. Blocks that do not apply are
/// empty.
struct UpgradeInfoParams {
    std::string Title;
    Ref<const Sprite> Bs;  // a picture of the building at its last level, when that is the next one
    TimePanel::Params TimeParams;
    std::optional<BoostPanel::Params> BoostParams;
    std::optional<UnlockPanel::Params> UnlockParams;
    std::optional<ProgressionIncomePanel::Params> IncomeParams;
    std::optional<UnlockedInfrastructurePanel::Params> InfraParamsView;
    std::optional<ZoneSizePanel::Params> ZoneSizeParams;
    std::optional<ProfitPanel::Params> ProfitParams;  // only where no other block applies
    bool IsUpgrading = false;
};

/// Works out what a building's next level brings, except how long it takes.
UpgradeInfoParams GetUpgradeGains(const UnitBase& unit);

/// How the amount of an income is written: "%d", or "0-%d" when the building may also give nothing.
const char* ChanceWording(const GoldenIncome& income);

namespace UpgradeIncomeSubService {
/// What a building gives before and after the upgrade: happiness, room, workers, payments and how often they come.
std::optional<ProgressionIncomePanel::Params> GetIncomeParams(const AdminUnitController& admin);
}  // namespace UpgradeIncomeSubService

namespace UpgradeProfitSubService {
/// The shop's text on what a building is good for, with the icon of what it brings, or else the building's own picture.
std::optional<ProfitPanel::Params> GetParams(const UnitBase& unit);
}  // namespace UpgradeProfitSubService
