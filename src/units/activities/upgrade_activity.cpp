/*
 * Takes a unit through an upgrade in two steps: `Start` runs the time and leads to the state
 * `ReadyUpgrade`, and `GiveReady` then raises the level and applies its effects. Both the deadline
 * and a level without upgrade time lead to `ImmediatelyCompleteProcess`, which ends the wait but
 * leaves the level as it was. `Restore` picks the process up from the state and deadline in the
 * record. Zones add a countdown to these steps and may ask for a special price. `Start` neither
 * checks `IsValid` nor takes the price.
 */
#include "units/activities/upgrade_activity.h"

#include <algorithm>
#include <functional>

#include "economy/events/event_records.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "interaction/highlight/unit_particle_system.h"
#include "server/time/timer.h"
#include "services/notifications/push_notification_manager.h"
#include "shop/shop_manager.h"
#include "ui/framework/toast_message.h"
#include "units/activities/upgrade_effects.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/unit_timer_component.h"
#include "units/units_manager.h"
#include "units/workers/techno_manager.h"
#include "world/world_manager.h"

// Past the last level this still returns the last level's data, not null: with 3 levels, a unit at
// level 3 gets position 3, cut to 2. `IsCanUpgrade` tells whether there is a next level.
const UnitLevelItem* UpgradeActivityBase::NextLevel() const {
    return _unit.UnitAdminData->Level(1);
}

// ---- the price

std::vector<ScriptableIntInt> UpgradeActivityBase::PriceOfNextLevel(const UnitBase& unit) {
    const UnitLevelItem* next = unit.UnitAdminData->Level(1);
    std::vector<ScriptableIntInt> price = next ? next->Cost : std::vector<ScriptableIntInt>();
    const int sid = unit.UnitData.SId();
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    // A unit at level 0 that the shop sells takes its price from the shop's instance, if there is
    // one, instead of the design data.
    if (unit.UnitData.Level() == 0 && unit.Class() != UnitClass::ZoneUnit && shop && shop->IsContains(sid))
        if (const UnitInstance* instance = ShopManager::GetShopUnitDataInstance(*shop->GetItem(sid), true))
            price = instance->LevelCost;

    const auto isBucks = [](const ScriptableIntInt& cost) { return AdminDataHelper::isBuck(cost.Key); };
    // Bucks displace other costs: 200 of a material and 3 bucks become 3 bucks, while a price
    // without bucks stays whole.
    if (std::ranges::any_of(price, isBucks)) std::erase_if(price, std::not_fn(isBucks));
    return price;
}

bool UpgradeActivityBase::IsValid() const {
    // `TimedActivity::IsValid` calls the virtual `GetRequirements`, so a zone with `IsImmediate`
    // set is checked against its special price.
    return _unit.UnitAdminData->IsCanUpgrade() && !IsBeingUpgraded() && TimedActivity::IsValid() &&
           HasInfrastructure(_unit);
}

bool UpgradeActivityBase::HasInfrastructure(const UnitBase& unit) {
    const UnitLevelItem* next = unit.UnitAdminData->Level(1);
    if (!next || !DebugOptions::Current().EnableInfrastructureRequirements) return true;
    const InfrastructureRequirement& need = next->InfrastructureRequirements;
    // If 2 buildings of level 3 are needed, levels 2, 3 and 5 in the city give a count of 2 and
    // pass.
    return !need.IsCorrect() || CountMeeting(need) >= need.Count;
}

int UpgradeActivityBase::CountMeeting(const InfrastructureRequirement& need) {
    const auto counts = [&](const UnitBase* unit) { return unit->UnitData.Level() >= need.Level; };
    return int(std::ranges::count_if(UnitsManager::Cache().BySid(need.Sid), counts));
}

std::optional<TransactionContext> UpgradeActivityBase::ContextOfSpentMaterialsForStartActivity() const {
    const UnitData& record = _unit.UnitData;
    return TransactionContext{
        .EventType = EventType::StartUpgrade, .Target = record.SId(), .UnitLevel = record.Level() + 1};
}

// ---- the process

void UpgradeActivityBase::Start() {
    const UnitData& record = _unit.UnitData;
    Timer::StopTimersByUnitId(record.Id(), false);
    if (_unit.CraftingActivity) _unit.CraftingActivity->Reset();
    if (_unit.CultureComponent) _unit.CultureComponent->Stop();

    // `RunFor` must come before `ShowRunning`, whose notification reads the deadline from the
    // record.
    if (const int seconds = NextLevel() ? NextLevel()->UpgradeTime : 0) {
        RunFor(seconds);
        ShowRunning();
    } else {
        ImmediatelyCompleteProcess();
    }
    Publish(TargetEventData(EventType::StartUpgrade, record.SId(), 1, record.Level() + 1));
}

void UpgradeActivityBase::Restore() {
    if (!IsBeingUpgraded()) return;
    // A unit in `ReadyUpgrade` has the deadline 0 left by `Reset`, so it is due too and goes
    // through the completion again, which puts back its state and animation.
    if (IsDue()) return ImmediatelyCompleteProcess();
    Wait();
    TechnoManager::RestoreJobForUnitWithActivity(_unit, *this);
    ShowRunning();
}

void UpgradeActivityBase::ShowRunning() {
    SetState(ActionState::Upgrade);
    _unit.SetAnimation(Animation(1).Upgrade);
    const UnitData& record = _unit.UnitData;
    if (const UnitLevelItem* next = NextLevel(); next && next->IsPushAlertReminderForUpgrade)
        PushNotificationManager::Local().Notification().Unit().Upgrade().AddUpgradeNotification(
            {record.Id(), record.UpgradeTime(), next->PushAlertReminderText, next->PushAlertHeaderText,
             AdminDataHelper::IsZone(record.SId()), WorldManager::CurrentWorldName()});
}

void UpgradeActivityBase::ImmediatelyCompleteProcess() {
    UnitData& record = _unit.UnitData;
    // Ends the subscription; otherwise the clock would complete the upgrade again every second.
    Reset();
    record.SetIsAdWatchedForProcess(false);
    TechnoManager::FinishJob(_unit);
    SetState(ActionState::ReadyUpgrade);
    _unit.SetAnimation();
    if (NextLevel() && NextLevel()->IsPushAlertReminderForUpgrade)
        PushNotificationManager::Local().Notification().Unit().Upgrade().RemoveUpgradeNotification(
            record.Id(), WorldManager::CurrentWorldName());
    Publish(TargetEventData(EventType::ImmediatelyCompleteUpgrade, record.SId(), 1, record.Level()));
}

void UpgradeActivityBase::GiveReady() {
    UnitData& record = _unit.UnitData;
    record.SetTemporaryWorkers(0);
    // The level must rise before the steps below: `Animation` reads the names at the current
    // level, and the effects need the new one.
    record.SetLevel(record.Level() + 1);
    SetState(ActionState::SimpleStage);
    _unit.UnitView->UpdateView();
    if (_unit.UnitParticleSystem) _unit.UnitParticleSystem->Play();
    if (_unit.NotificationComponent) _unit.NotificationComponent->RefreshPosition();
    _unit.SetAnimation(Animation().Infinity);
    Publish(UnitEventData(EventType::ReadyUpgrade, _unit));
    // Must stay last: the effects may replace this very activity, so its members may not be used
    // afterwards.
    ApplyUpgradeEffects(_type, _unit);
}

// ---- with builders

void UpgradeActivityWithWalkingWorkers::PlayCompositionByElementName(const std::string& name) {
    if (_unit.AnimationComponent) _unit.AnimationComponent->PlayByElementName(name);
}

void UpgradeActivityWithWalkingWorkers::Initialize() {
    if (_unit.AnimationComponent) _unit.AnimationComponent->SetIsNeedDelayed(true);
}

// ---- zones

std::vector<ScriptableIntInt> ZoneUpgradeActivity::GetRequirements() const {
    const auto* next = _unit.UnitAdminData->Level<ZoneLevelItem>(1);
    return next && IsImmediate ? next->SpecialCost : PriceOfNextLevel(_unit);
}

void ZoneUpgradeActivity::Start() {
    UpgradeActivityBase::Start();
    ShowCountdown();
    // A zone without upgrade time is already in `ReadyUpgrade` here, so it shows neither countdown
    // nor toast.
    if (State() == ActionState::Upgrade) ToastMessage::Show(PointerHelper::LoadLocale("zones:begun"));
}

void ZoneUpgradeActivity::Restore() {
    UpgradeActivityBase::Restore();
    ShowCountdown();
}

void ZoneUpgradeActivity::ShowCountdown() {
    if (State() != ActionState::Upgrade) return;
    _unit.TimerComponent->Play();
    _unit.TimerComponent->SetActivity(true);
}

void ZoneUpgradeActivity::ImmediatelyCompleteProcess() {
    UpgradeActivityBase::ImmediatelyCompleteProcess();
    _unit.TimerComponent->Stop();
    // The component stays active after its countdown has stopped; `OpenZone` switches it off once
    // the zone is given.
    _unit.TimerComponent->SetActivity(true);
}
