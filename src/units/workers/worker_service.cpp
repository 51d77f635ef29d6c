#include "units/workers/worker_service.h"

#include <algorithm>
#include <cctype>

#include "economy/stock/stock_manager.h"
#include "units/unit_base.h"
#include "units/workers/techno_manager.h"
#include "units/workers/worker_task_performer.h"
#include "world/paths/path_spotter_service.h"

namespace {

void PlayElement(const WorkersJob& job, const std::string& name) {
    if (auto* activity = dynamic_cast<IWorkersWalkingFromStartActivity*>(job.Activity.Get()))
        activity->PlayCompositionByElementName(name);
}

/// Sends a builder to a building. On arrival, the next waiting figure in the building's picture takes the builder's
/// place. If there is no way, that figure begins at once.
void SendBuilder(WorkersJob& job, GridPath way) {
    if (job.ComparableKeys.empty()) return;
    const WorkerAnimationCompositionElement key = job.ComparableKeys.front();
    job.ComparableKeys.erase(job.ComparableKeys.begin());
    // This callback may always use `job`: a worker does nothing any more once their job is gone.
    const auto becomeFigure = [&job, element = key.CompositionElementName](WorkerTaskPerformer& worker) {
        PlayElement(job, element);
        job.RemoveWorker(worker.Worker());
    };
    const std::string animation = "Builders_" + WorkerService::BreakWordToUpper(key.WorkerAnimName);
    if (!WorkerTaskPerformer::StartEmployee(job, std::move(way), animation, becomeFigure))
        PlayElement(job, key.CompositionElementName);
}

}  // namespace

int WorkerService::GetRequiredWorkersCount(const std::vector<ScriptableIntInt>& requirements) {
    const auto found = std::ranges::find(requirements, TechnoManager::MainId, &ScriptableIntInt::Key);
    return found == requirements.end() ? 0 : found->Value;
}

WorkerJobCount WorkerService::GetWorkersFromFreeWorkersPool(UnitBase& unit, int requiredWorkersCount, bool mayHire) {
    TransactionService& stock = StockManager::Transaction();
    const int hired = unit.UnitData.TemporaryWorkers();
    int need = std::max(0, requiredWorkersCount - hired);
    const int shortfall = mayHire ? need - StockManager::Data().Count(TechnoManager::MainId) : 0;
    if (shortfall > 0 && stock.Remove({.Materials = {{TechnoManager::TemporaryId(), shortfall}}})) {
        unit.UnitData.SetTemporaryWorkers(hired + shortfall);
        need -= shortfall;
    }
    // After a load the city may have fewer workers than its processes had. The processes go on all the same, and
    // `FinishJob` gives back only as many workers as the city has.
    if (need > 0) std::ignore = stock.Remove({.Materials = {{TechnoManager::MainId, need}}, .IsNeedVerificate = false});
    return {.Main = need, .Temporary = unit.UnitData.TemporaryWorkers()};
}

void WorkerService::SetWalkingActivity(WorkersJob& job, IWorkersWalkingFromStartActivity& walkingActivity,
                                       UnitBase& unit, const std::vector<ScriptableIntInt>& requirements) {
    walkingActivity.Initialize();
    job.ComparableKeys = CompositionService::GetComparableKeys(walkingActivity.CompositionElements());
    if (job.ComparableKeys.empty()) return;
    const auto send = [job = Ref<WorkersJob>(&job)](GridPath way) {
        if (job) SendBuilder(*job, std::move(way));
    };
    unit.Start(PathSpotterService::PathFindForWorkers({unit, GetRequiredWorkersCount(requirements), send}));
}

std::string WorkerService::BreakWordToUpper(std::string text) {
    for (std::size_t i = 0; i < text.size(); ++i)
        if (i == 0 || text[i - 1] == '_') text[i] = char(std::toupper(static_cast<unsigned char>(text[i])));
    return text;
}
