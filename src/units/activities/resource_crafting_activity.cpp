/*
 * Carries paid clearing orders from the walk to the yield. Start counts an order and sends
 * workers, StartResourceCollection runs the timed work, and GiveReady, called at the deadline,
 * pays the yield and goes on with the next order or lets the workers go. The orders not yet
 * finished are counted in _ordered, the collections left in the record's Capacity; the unit is
 * destroyed when the latter reaches 0.
 */
#include "units/activities/resource_crafting_activity.h"

#include <algorithm>

#include "economy/audio/audio_manager.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "gamedata/units/facility_kinds.h"
#include "server/time/unix_time.h"
#include "units/actions/unit_action_base.h"
#include "units/parts/stand/unit_stand.h"
#include "units/unit_base.h"
#include "units/workers/resource_collection_service.h"
#include "units/workers/techno_manager.h"
#include "units/workers/workers_job.h"

ResourceCraftingActivity::ResourceCraftingActivity(UnitBase& unit)
    : TimedActivity(unit), _adminItem(*unit.UnitAdminData->AdminDataByCast<ResourceAdminItem>()) {}

std::vector<ScriptableIntInt> ResourceCraftingActivity::GetRequirements() const {
    return _adminItem.Kick;
}

bool ResourceCraftingActivity::IsEnoughCapacity() const {
    // With a capacity of 2 and one order, a second is still possible, but a third is not.
    return _ordered < _unit.UnitData.Capacity();
}

std::optional<TransactionContext> ResourceCraftingActivity::ContextOfSpentMaterialsForStartActivity() const {
    return TransactionContext{.EventType = EventType::CollectResource, .Target = _unit.UnitData.SId()};
}

void ResourceCraftingActivity::Start() {
    ++_ordered;
    const WorkersJob* job = _unit.UnitAction->WorkerJob.get();
    // Once work has begun, a further order is only counted; GiveReady starts it when the current
    // one is done.
    if ((job && job->IsActivityStarted) || _unit.UnitData.Capacity() < _ordered) return;
    _status = CollectionStatus::InWay;
    // Stores the deadline while the workers are on their way: after a load, it tells that their work has been paid for.
    _unit.UnitData.SetCraftingTime(UnixTime::NowTime() + _adminItem.JobTime);
    const Int2 size = _unit.ReplaceComponent->UnitSize();
    _unit.UnitStand->SetProgressState(ProgressState::Ready, {.Length = size.x, .Width = size.y});
    ResourceCollectionService::StartProcess(_unit);
}

void ResourceCraftingActivity::StartResourceCollection() {
    if (WorkersJob* job = _unit.UnitAction->WorkerJob.get()) job->IsActivityStarted = true;
    _status = CollectionStatus::Collection;
    // Counts the full JobTime from now, not from the payment: paid at 100 with a JobTime of 30 and
    // begun at 110, the work ends at 140.
    RunFor(_adminItem.JobTime);
    SetState(ActionState::Crafting);
    _unit.UnitStand->SetProgressState(ProgressState::None);
    AudioManager::SfxPlayer.Play(fmt::format("{}Fx", NameOf(_adminItem.CollectingAnimationTypeIndex)));
}

void ResourceCraftingActivity::GiveReady() {
    UnitData& record = _unit.UnitData;
    // An exhausted unit lives on until the end of the frame, and must not pay again.
    if (_isExhausted) return;
    _status = CollectionStatus::Default;
    record.SetCapacity(record.Capacity() - 1);
    _isExhausted = record.Capacity() <= 0;
    // Puts the yield of the tree or rock even into a full stock, since the player has paid for it.
    StockManager::Transaction().Add(
        {.Materials = _adminItem.Outs,
         .IsUnlimited = true,
         .RewardParams = _unit.RewardParams(),
         .TransactionContext = {{.EventType = EventType::CollectResource, .Target = record.Id()}}});
    Publish(ResourceCollectionEventData(record.SId(), _adminItem.Outs));
    // Has to come before the next collection starts, or it would undo that one's timer.
    Reset();

    _ordered = std::max(0, _ordered - 1);  // what is cleared for bucks was never ordered
    if (_ordered > 0)
        StartResourceCollection();
    else
        TechnoManager::FinishJob(_unit);
    if (_isExhausted) _unit.Destroy(true);
}

void ResourceCraftingActivity::Restore() {
    if (IsOrdered()) return;
    _unit.UnitData.SetActionState(ActionState::SimpleStage);
    _unit.UnitData.SetCapacity(1);
    if (_unit.UnitData.CraftingTime() == 0) return;
    _ordered = 1;
    _status = CollectionStatus::Collection;
    TechnoManager::RestoreJobForUnitWithActivity(_unit, *this);
    if (WorkersJob* job = _unit.UnitAction->WorkerJob.get()) job->IsActivityStarted = true;
    // Keeps the stored deadline instead of a new JobTime, so the time that passed before the load
    // counts as work.
    Wait();
    SetState(ActionState::Crafting);
}
