/*
 * Keeps the list of a job's figures and destroys them when they are no longer needed.
 */
#include "units/workers/workers_job.h"

#include <utility>

#include "units/unit_base.h"

WorkersJob::WorkersJob(IActivity& activity, ::WorkerJobCount count) : Activity(&activity), WorkerJobCount(count) {}

void WorkersJob::AddWorker(UnitBase* worker) {
    if (worker) Workers.emplace_back(worker);
}

void WorkersJob::RemoveWorker(UnitBase& worker) {
    std::erase_if(Workers, [&](const Ref<UnitBase>& other) { return other.Get() == &worker; });
    worker.Root().Destroy();
}

void WorkersJob::RemoveAllWorkers() {
    // The list is emptied first, so nothing that runs during the destruction can change the list
    // being walked.
    for (const Ref<UnitBase>& worker : std::exchange(Workers, {}))
        if (worker) worker->Root().Destroy();
}
