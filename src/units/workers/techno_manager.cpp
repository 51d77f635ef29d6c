/*
 * Lends the city's workers to units and keeps count of them. The total is stored here, the free
 * workers are a material in the stock, and those at work are counted in the jobs of the units.
 * Starting a job pays the other materials, then moves workers from the stock into the job;
 * finishing it returns as many as the total still allows. The count of missing workers ties the
 * three figures together.
 */
#include "units/workers/techno_manager.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "units/actions/unit_action_base.h"
#include "units/unit_base.h"
#include "units/units_manager.h"
#include "units/workers/worker_service.h"
#include "world/world_manager.h"

namespace {

/// Takes the price of an activity out of the stock, all but the workers.
bool PayForStart(const UnitBase& unit, const IActivity& activity, std::vector<ScriptableIntInt> price) {
    // Workers are lent by TakeWorkers, so leaving them in the price would take them twice. The
    // list is a copy, and the caller's requirements keep them.
    std::erase_if(price, [](const ScriptableIntInt& need) {
        return need.Key == TechnoManager::MainId || need.Key == TechnoManager::TemporaryId();
    });
    return StockManager::Transaction().Remove(
        {.Materials = std::move(price),
         .RewardParams = unit.RewardParams(),
         .TransactionContext = activity.ContextOfSpentMaterialsForStartActivity()});
}

// Needs a unit with a UnitAction. The new job replaces the one held there, so a former job must be
// finished first or its workers are not given back.
WorkersJob& TakeWorkers(UnitBase& unit, IActivity& activity, const std::vector<ScriptableIntInt>& requirements,
                        bool mayHire) {
    const int count = WorkerService::GetRequiredWorkersCount(requirements);
    unit.UnitAction->WorkerJob =
        std::make_unique<WorkersJob>(activity, WorkerService::GetWorkersFromFreeWorkersPool(unit, count, mayHire));
    return *unit.UnitAction->WorkerJob;
}

}  // namespace

Routine TechnoManager::Load(GameState) {
    Initialize(this);
    co_return;
}

int TechnoManager::TemporaryId() {
    return WorldManager::WorldData().Constant.Techno;
}

void TechnoManager::OnUnitInstantiated() {
    if (!Instance()) return;
    Instance()->SetTotal(StockManager::Data().Count(MainId));
    StockManager::Transaction().ForceRefreshMaterial(MainId);
}

int TechnoManager::OnAddedCapacity(int actual) {
    if (!Instance()) return actual;
    // The total changes first, so that Missing already counts the newcomers. With a total of 3, 1
    // free and 4 at work, 2 newcomers raise it to 5; nobody is missing, and the result is 0.
    Instance()->SetTotal(Total() + actual);
    return std::min(actual, Missing());
}

int TechnoManager::Missing() {
    int here = StockManager::Data().Count(MainId);
    for (const UnitBase* unit : UnitsManager::GetMany.All())
        if (unit->UnitAction && unit->UnitAction->WorkerJob) here += unit->UnitAction->WorkerJob->WorkerJobCount.Main;
    // More workers can be out than still live here, and the difference must not become negative.
    return std::max(0, Total() - here);
}

void TechnoManager::SetTotal(int total) {
    _total = total;
    // The player's own profile is left alone during a visit to a friend.
    if (UserManager::Exists() && !PlayState::IsVisitingFriend()) UserManager::MyProfile().SetWorkers(total);
}

bool TechnoManager::TryStartJob(UnitBase& unit, IActivity& activity, bool isImmediately) {
    if (!unit.UnitAction || !activity.IsValid()) return false;
    const std::vector<ScriptableIntInt> requirements = activity.GetRequirements();
    // Comes before the former job is touched, so a price that cannot be paid leaves that job
    // running.
    if (!PayForStart(unit, activity, requirements)) return false;
    if (isImmediately) {
        activity.ImmediatelyCompleteProcess();
        return true;
    }
    // Ends the former job first, so that its workers are back in the stock when the new one asks
    // for them.
    FinishJob(unit);
    // A weak reference, because Start may complete the activity and thereby remove the job.
    const Ref<WorkersJob> job = &TakeWorkers(unit, activity, requirements, true);
    activity.Start();
    if (!job) return true;  // the activity took no time
    if (auto* walking = dynamic_cast<IWorkersWalkingFromStartActivity*>(&activity))
        WorkerService::SetWalkingActivity(*job, *walking, unit, requirements);
    return true;
}

void TechnoManager::RestoreJobForUnitWithActivity(UnitBase& unit, IActivity& activity) {
    // Takes no further temporary workers: the process began with all the workers that it needs, and those whom the
    // player has hired since are for another job.
    if (unit.UnitAction && !unit.UnitAction->WorkerJob) TakeWorkers(unit, activity, activity.GetRequirements(), false);
}

void TechnoManager::FinishJob(UnitBase& unit) {
    if (!unit.UnitAction || !unit.UnitAction->WorkerJob) return;
    // Taken off the unit before Missing is called, which would otherwise count these workers as
    // still at work. With a total of 4, 2 free and 3 in this job, 2 are missing and 2 go back;
    // were the job still attached, nobody would.
    const std::unique_ptr<WorkersJob> job = std::move(unit.UnitAction->WorkerJob);
    job->RemoveAllWorkers();
    // Gives back only workers who still live in the city: some may have lost their dwelling while they were at work.
    const int back = std::min(job->WorkerJobCount.Main, Missing());
    if (back > 0) StockManager::Transaction().Add({.Materials = {{MainId, back}}, .IsNeedVerificate = false});
}
