/*
 * Brings workers to a resource and starts its collection on arrival. StartProcess asks the path
 * finder for ways, each way found sends one collector, and the collector's arrival starts the
 * activity. The status InWay guards these steps, so that workers who come later do not start it
 * again. Ways and arrivals come later than the request, hence the weak references to job and unit.
 */
#include "units/workers/resource_collection_service.h"

#include <utility>

#include "gamedata/units/facility_kinds.h"
#include "units/actions/unit_action_base.h"
#include "units/activities/resource_crafting_activity.h"
#include "units/unit_base.h"
#include "units/units_manager.h"
#include "units/workers/worker_service.h"
#include "units/workers/worker_task_performer.h"
#include "world/paths/path_spotter_service.h"

namespace {

// The cast is unchecked: callers must pass a unit whose CraftingActivity exists and is a
// ResourceCraftingActivity.
ResourceCraftingActivity& CollectionOf(const UnitBase& resource) {
    return static_cast<ResourceCraftingActivity&>(*resource.CraftingActivity);
}

void BeginCollection(const UnitBase& resource) {
    ResourceCraftingActivity& activity = CollectionOf(resource);
    if (activity.Status() == CollectionStatus::InWay) activity.StartResourceCollection();
}

void SendCollector(UnitBase& resource, WorkersJob& job, GridPath way) {
    const ResourceCraftingActivity& activity = CollectionOf(resource);
    // A way that is found after the collection has begun sends nobody.
    if (activity.Status() != CollectionStatus::InWay) return;
    const auto collectResource = [target = Ref<UnitBase>(&resource)](WorkerTaskPerformer& worker) {
        // The resource may be gone by the time the worker reaches it.
        if (!target) return;
        worker.WorkAt(target->UnitData.Position());
        BeginCollection(*target);
    };
    const std::string tool(NameOf(activity.AdminItem().CollectingAnimationTypeIndex));
    // If the worker cannot set out, the collection begins at once instead of waiting for an
    // arrival.
    if (!WorkerTaskPerformer::StartEmployee(job, std::move(way), tool, collectResource)) BeginCollection(resource);
}

}  // namespace

void ResourceCollectionService::StartProcess(UnitBase& unit) {
    WorkersJob* job = unit.UnitAction->WorkerJob.get();
    const int count = WorkerService::GetRequiredWorkersCount(CollectionOf(unit).GetRequirements());
    // With nobody to send there will be no arrival, so the collection has to begin here.
    if (!job || count <= 0) return BeginCollection(unit);
    // Sets the mark and reads its former value in one step, so a repeated call for the same job
    // ends here.
    if (std::exchange(job->AreCollectorsSent, true)) return;
    const auto send = [&unit, job = Ref<WorkersJob>(job)](GridPath way) {
        // The job may have ended while the way was being sought.
        if (job) SendCollector(unit, *job, std::move(way));
    };
    unit.Start(PathSpotterService::PathFindForWorkers({unit, count, send}));
}

bool ResourceCollectionService::IsQueuesContainId(int unitId) {
    const UnitBase* unit = UnitsManager::GetSingle.ById(unitId);
    return unit && unit->UnitAction && unit->UnitAction->WorkerJob && unit->UnitAction->WorkerJob->AreCollectorsSent;
}
