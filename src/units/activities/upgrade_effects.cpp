/*
 * Looks up an upgrade's type in a table and runs the steps listed there, in order, on the unit.
 * The steps keep no state of their own and work through the unit and the city's managers. Opening
 * a zone can start a further upgrade inside this one, since it also completes the bridges that
 * belong to the zone. A type without a row has no effects.
 */
#include "units/activities/upgrade_effects.h"

#include <array>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "roads/cars_citizen_move_manager.h"
#include "ui/framework/toast_message.h"
#include "units/actions/unit_action_base.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/audio_components.h"
#include "units/parts/unit_timer_component.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "world/world_manager.h"
#include "world/zones/territory_view_component.h"

namespace {

void ChooseActivities(UnitBase& unit) {
    unit.InitializeUnitAction();
}
void AddCapacity(UnitBase& unit) {
    StockManager::Capacity().AddCapacity(unit, NewCapacity::Upgraded);
}
// Needs a tap action, which bridges lack; their row therefore does without this step.
void BeginWork(UnitBase& unit) {
    unit.UnitAction->Restore();
}
void AddHappiness(UnitBase& unit) {
    const int happiness = WorldManager::WorldData().Constant.Happiness;
    StockManager::Transaction().Add({.Materials = {{happiness, unit.GetCapacityAmount(true)}}});
}
void ConnectRoads(UnitBase&) {
    CarsCitizenMoveManager::SetBridgeRoad();
}

void OpenZone(UnitBase& zone) {
    zone.UnitData.SetIsZoneOpen(true);
    // Switches off the countdown component, which `ZoneUpgradeActivity` left active when the time
    // was over.
    zone.TimerComponent->SetActivity(false);
    if (zone.AudioComponent) zone.AudioComponent->RefreshAudioState();
    TerritoryViewComponent& view = TerritoryViewComponent::Of(zone);
    view.SetIsInteractable(false);
    view.OnUpgradeReady();
    UnitsManager::GetZone.RestoreZonesInteractableState(false);
}

/// Colours the grey units on newly opened land, and counts from now on what they add to the city.
void ReleaseUnits(UnitBase& zone) {
    const int workers = StockManager::Data().Count(TechnoManager::MainId);
    for (UnitBase* unit : UnitsManager::GetMany.ByTerritory(zone.UnitData.ZoneOrder())) {
        // Units already released are skipped, so that what they add is not counted twice.
        if (!unit->ReplaceComponent || !unit->ReplaceComponent->OnUndiscoveredTerritory()) continue;
        unit->ReplaceComponent->SetOnUndiscoveredTerritory(false);
        StockManager::Capacity().AddCapacity(*unit, NewCapacity::Loaded);
        if (unit->NotificationComponent) unit->NotificationComponent->RefreshState();
    }
    // Passes on only the rise: 4 workers before the loop and 6 after it give 2.
    TechnoManager::OnAddedCapacity(StockManager::Data().Count(TechnoManager::MainId) - workers);
}

void CompleteBridges(UnitBase& zone) {
    // A zone may have several rows: zone 430 completes both 5386 and 304, so the loop doesn't end
    // at the first match.
    constexpr struct { int Zone, Bridge; } Bridges[] = {{437, 303}, {430, 5386}, {430, 304}};
    for (const auto& [zoneSid, bridgeSid] : Bridges) {
        UnitBase* bridge = zoneSid == zone.UnitData.SId() ? UnitsManager::GetSingle.BySid(bridgeSid) : nullptr;
        if (!bridge || !bridge->UpgradeActivity) continue;
        // Raises the bridge's level directly, with no price and no waiting time.
        bridge->UpgradeActivity->GiveReady();
        ToastMessage::Show(PointerHelper::LoadLocale("bridge:repaired"));
    }
}

struct UpgradeEffects {
    ActivityType Type;
    std::array<void (*)(UnitBase&), 3> Steps;
};
// The order matters: `ChooseActivities` comes before `BeginWork`, so that work is restored with
// the activities chosen for the new level. Unused places in a row are null.
constexpr UpgradeEffects EffectsOfUpgrades[] = {
    {ActivityType::FoundationUpgradeActivity, {ChooseActivities, AddCapacity, BeginWork}},
    {ActivityType::LivingUpgradeActivity, {AddCapacity, BeginWork}},
    {ActivityType::StorehouseUpgradeActivity, {AddCapacity}},
    {ActivityType::DecorUpgradeActivity, {AddHappiness}},
    {ActivityType::GoldenUpgradeActivity, {ChooseActivities, BeginWork}},
    {ActivityType::SwapHouseUpgradeActivity, {BeginWork}},
    {ActivityType::BridgeUpgradeActivity, {ConnectRoads}},
    {ActivityType::ZoneUpgradeActivity, {OpenZone, ReleaseUnits, CompleteBridges}},
};

}  // namespace

void ApplyUpgradeEffects(ActivityType type, UnitBase& unit) {
    for (const UpgradeEffects& effects : EffectsOfUpgrades)
        if (effects.Type == type)
            for (const auto step : effects.Steps)
                if (step) step(unit);
}
