/*
 * Counts the workers a job needs, takes them from the stock and starts their compositions. Hiring
 * changes both the stock and the unit's own count of temporary workers.
 */
#include "activities/workers/worker_service.h"

#include <algorithm>

#include "activities/workers/techno_manager.h"
#include "economy/stock/stock_manager.h"
#include "units/unit_base.h"

int WorkerService::GetRequiredWorkersCount(const std::vector<ScriptableIntInt>& requirements) {
    // Requirements that do not name `MainId` need no workers.
    const auto found = std::ranges::find(requirements, TechnoManager::MainId, &ScriptableIntInt::Key);
    return found == requirements.end() ? 0 : found->Value;
}

WorkerJobCount WorkerService::GetWorkersFromFreeWorkersPool(UnitBase& unit, int requiredWorkersCount) {
    TransactionService& stock = StockManager::Transaction();
    const int hired = unit.UnitData.TemporaryWorkers();
    // Temporary workers already with the unit count first. With 5 required, 1 hired and 2 in
    // stock, `need` is 4 and `shortfall` 2; if 2 temporary workers can be taken, the result is 2
    // main and 3 temporary. If not, all 4 are taken as main workers.
    int need = std::max(0, requiredWorkersCount - hired);
    const int shortfall = need - StockManager::Data().Count(TechnoManager::MainId);
    if (shortfall > 0 && stock.Remove({.Materials = {{TechnoManager::TemporaryId(), shortfall}}})) {
        unit.UnitData.SetTemporaryWorkers(hired + shortfall);
        need -= shortfall;
    }
    // After a load the city may have fewer workers than its processes had. They go on, and `FinishJob` keeps the count.
    if (need > 0) std::ignore = stock.Remove({.Materials = {{TechnoManager::MainId, need}}, .IsNeedVerificate = false});
    return {.Main = need, .Temporary = unit.UnitData.TemporaryWorkers()};
}

void WorkerService::SetWalkingActivity(WorkersJob& job, IWorkersWalkingFromStartActivity& walkingActivity, UnitBase&,
                                       const std::vector<ScriptableIntInt>& requirements) {
    walkingActivity.Initialize();
    job.ComparableKeys = CompositionService::GetComparableKeys(walkingActivity.CompositionElements());
    // TODO: walking workers: `CreatePath` for each of them; until then they are there at once.
    for (int left = GetRequiredWorkersCount(requirements); left > 0 && !job.ComparableKeys.empty(); --left) {
        // Each worker uses up one key, so 3 workers with 2 keys start only 2 compositions.
        walkingActivity.PlayCompositionByElementName(job.ComparableKeys.front().CompositionElementName);
        job.ComparableKeys.erase(job.ComparableKeys.begin());
    }
}
