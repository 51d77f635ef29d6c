#pragma once
#include "ui/facilities/building/widgets/city_hall_unlocks.h"
#include "ui/facilities/building/widgets/gain_panels.h"
#include "ui/facilities/building/widgets/time_panel.h"

class AdminUnitController;
class UnitBase;
struct GoldenIncome;

/// What the next level brings: the record of the upgrade panel's info column. Blocks that do not apply are empty.
struct UpgradeInfoParams {
    std::string Title;
    Ref<const Sprite> Bs;  // the building at its last level, when that is the next one
    TimePanel::Params TimeParams;
    std::optional<BoostPanel::Params> BoostParams;
    std::optional<UnlockPanel::Params> UnlockParams;
    std::optional<ProgressionIncomePanel::Params> IncomeParams;
    std::optional<UnlockedInfrastructurePanel::Params> InfraParamsView;
    std::optional<ZoneSizePanel::Params> ZoneSizeParams;
    std::optional<ProfitPanel::Params> ProfitParams;  // only where there is no other block
    bool IsUpgrading = false;
};

/// All of it but the time.
UpgradeInfoParams GetUpgradeGains(const UnitBase& unit);

/// How its amount is written: "%d", or "0-%d" for what may be nothing.
const char* ChanceWording(const GoldenIncome& income);

namespace UpgradeIncomeSubService {
/// Happiness, room, workers, payments and how often they come, before and after.
std::optional<ProgressionIncomePanel::Params> GetIncomeParams(const AdminUnitController& admin);
}  // namespace UpgradeIncomeSubService

namespace UpgradeProfitSubService {
/// What the shop says that the kind yields, or else its own picture.
std::optional<ProfitPanel::Params> GetParams(const UnitBase& unit);
}  // namespace UpgradeProfitSubService
