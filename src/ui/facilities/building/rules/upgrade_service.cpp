/*
 * Gathers what the upgrade panel shows for the building in `_unit`, and carries a press on its
 * buttons through to a started job. `OnStart` asks `TechnoManager` for the job through `TryStart`.
 * A refusal leads either to an offer of missing materials, whose callback runs `OnStart` again, or
 * to a search for the missing building. The methods that build `Params` need a building to be set,
 * while the entry points for starting, checking and searching cope without one.
 */
#include "ui/facilities/building/rules/upgrade_service.h"

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "progression/search_system.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/activities/income_activity.h"
#include "units/activities/upgrade_activity.h"
#include "units/unit_base.h"
#include "units/workers/techno_manager.h"

namespace {

// Opens the bank as a side effect of returning false, so it belongs in the answer to a press and
// not in code that merely draws a button.
bool CheckPrice(const std::vector<ScriptableIntInt>& price) {
    if (StockManager::Check().IsEnough(price)) return true;
    WindowManagerHelper::OpenBank(StockManager::Bucks);
    return false;
}

}  // namespace

// ---- what is shown

UnitInteractionV3UpgradeService::Params UnitInteractionV3UpgradeService::GetParams() {
    // Only the bucks of each list count towards `Price` and `InstantPrice`; its other materials
    // are shown through `CostParams`.
    const auto bucksOf = [](const auto& costs) { return CheckService::Sum(costs, StockManager::Bucks); };
    Params params{.CostParams = UpgradeCostSubService::GetCostParams(*_unit, [this] { SearchByInfra(); }),
                  .InfoParams = GetUpgradeGains(*_unit),
                  .ButtonState = GetButtonState(),
                  .IsNeedInstantlyButton = _unit->Class() == UnitClass::ZoneUnit && !_unit->IsUpgrade(),
                  .DefaultButtonText = DefaultButtonText(),
                  .Price = bucksOf(UpgradeCostSubService::GetReqs(*_unit)),
                  .InstantPrice = bucksOf(UpgradeCostSubService::GetSpecialReqs(*_unit))};
    // The gains come without a time, so it has to be filled in afterwards.
    params.InfoParams.TimeParams = GetTimeParams();
    return params;
}

UnitInteractionV3UpgradeService::ButtonState UnitInteractionV3UpgradeService::GetButtonState() const {
    // Tested first, so that a running upgrade shows the boost button even when its stage costs
    // bucks.
    if (_unit->IsUpgrade()) return ButtonState::Boost;
    return UpgradeCostSubService::IsDonateStage(*_unit) ? ButtonState::Donate : ButtonState::Default;
}

std::string UnitInteractionV3UpgradeService::DefaultButtonText() const {
    if (_unit->Class() == UnitClass::ZoneUnit) return PointerHelper::LoadLocale("flash:1493199486359");
    return PointerHelper::LoadLocale(_unit->UnitData.Level() > 0 ? "flash:1495555231739" : "flash:1582198280");
}

TimePanel::Params UnitInteractionV3UpgradeService::GetTimeParams() const {
    // Without a next level the time counts as 0 seconds, and 0 is shown as a fixed text instead of
    // a duration.
    const UnitLevelItem* next = AdminData().Level(1);
    const int seconds = next ? next->UpgradeTime : 0;
    TimePanel::Params params{seconds > 0 ? UnixTime::SecondsToShortDate(seconds)
                                         : PointerHelper::LoadLocale("flash:1503302761287")};
    // Left empty unless the upgrade runs; the info column takes an empty value to mean that no
    // video button needs room.
    if (_unit->IsUpgrade()) params.TickTimeTextParams = GetTickParams(seconds);
    return params;
}

bool UnitInteractionV3UpgradeService::IsNeedPreOpen() const {
    // What remains false is an ordinary building of level 1 or higher with no upgrade running: its
    // panel waits for the camera.
    return _unit && (_unit->Class() == UnitClass::ZoneUnit || _unit->Class() == UnitClass::CityHallUnit ||
                     _unit->UnitData.Level() == 0 || _unit->IsUpgrade());
}

// ---- the start

void UnitInteractionV3UpgradeService::OnStart(bool isImmediate) {
    const Ref<UnitBase> unit = _unit;  // a window that closes takes the building from this service
    // The purchase offer comes back here later, when the building may have changed, so its state
    // is checked afresh on each call.
    if (!unit || !unit->UpgradeActivity || unit->IsUpgrade() || unit->IsReadyUpgrade()) return;
    // Collects the rent that has come while the player was buying, since the upgrade would lose it.
    auto* income = dynamic_cast<IncomeActivity*>(unit->CraftingActivity.get());
    if (income && unit->IsReadyCraft()) income->GiveReady();

    const bool isStarted = TryStart(isImmediate);
    // A missing building goes before missing materials, since buying materials would not get the
    // upgrade accepted.
    if (!isStarted && !_isPurchasingLocked) {
        if (UpgradeActivityBase::HasInfrastructure(*unit))
            OpenPurchasing(isImmediate);
        else
            SearchByInfra();
    }
    // A zone, or an upgrade that is already over once started, leaves no countdown to show, so the
    // window closes. A timed upgrade keeps it open, and `OnStartCallback` must be set by then,
    // because calling an empty `std::function` throws.
    if (isImmediate || (isStarted && (unit->Class() == UnitClass::ZoneUnit || !unit->IsUpgrade())))
        _host.CleanUpWithRestoreCamera(*unit);
    else if (isStarted)
        OnStartCallback();
}

bool UnitInteractionV3UpgradeService::TryStart(bool isImmediate) const {
    auto* zone = dynamic_cast<ZoneUpgradeActivity*>(_unit->UpgradeActivity.get());
    // Set before the job is tried, so that the activity already knows the kind of start, and taken
    // back on refusal, so that an unopened zone does not stay marked. For other buildings the cast
    // gives null and `isImmediate` does not reach the job.
    if (zone) zone->IsImmediate = isImmediate;
    const bool isStarted = TechnoManager::TryStartJob(*_unit, *_unit->UpgradeActivity, zone && isImmediate);
    if (zone && !isStarted) zone->IsImmediate = false;
    return isStarted;
}

void UnitInteractionV3UpgradeService::OpenPurchasing(bool isImmediate) {
    // The retry keeps `isImmediate`, so a zone that was to open at once is still opened that way
    // after the purchase.
    OfferMissing(UpgradeCostSubService::PurchasingExternalParams(*_unit),
                 [this, isImmediate] { OnStart(isImmediate); });
}

void UnitInteractionV3UpgradeService::SearchByInfra() const {
    if (!_unit) return;
    const UnitBase& unit = *_unit;
    if (const UnitLevelItem* next = AdminData().Level(1))
        SearchSystem::SearchByInfrastructureRequirement(next->InfrastructureRequirements);
    _host.CleanUp(unit);
}

bool UnitInteractionV3UpgradeService::CheckInfrastructure() const {
    if (!_unit) return false;
    const bool hasAll = UpgradeActivityBase::HasInfrastructure(*_unit);
    if (!hasAll) SearchByInfra();
    return hasAll;
}

bool UnitInteractionV3UpgradeService::DonatCheckAvailability() const {
    // The order matters: `CheckInfrastructure` is false without a building, which keeps `*_unit`
    // from being reached, and a missing building does not open the bank as well.
    return CheckInfrastructure() && CheckPrice(UpgradeCostSubService::GetReqs(*_unit));
}

bool UnitInteractionV3UpgradeService::InstantlyCheckAvailability() const {
    return CheckInfrastructure() && CheckPrice(UpgradeCostSubService::GetSpecialReqs(*_unit));
}
