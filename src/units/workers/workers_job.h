#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "units/parts/animation/composition_element.h"

class IActivity;
class UnitBase;

struct WorkerJobCount {
    int Main = 0;       // the city's own workers, who come back
    int Temporary = 0;  // hired for this process, and used up by it
};

/// The workers of one running process. The unit's tap action holds the job from `TechnoManager::TryStartJob` until
/// `FinishJob`. Code that waits for something keeps a `Ref` to the job, which may end in the meantime.
class WorkersJob : public Watched {
public:
    WorkersJob(IActivity& activity, ::WorkerJobCount count);

    Ref<IActivity> Activity;
    ::WorkerJobCount WorkerJobCount;
    std::vector<Ref<UnitBase>> Workers;                             // figures on the map
    std::vector<WorkerAnimationCompositionElement> ComparableKeys;  // figures that still wait for a walking worker
    bool AreCollectorsSent = false;                                 // workers were sent to a resource
    bool IsActivityStarted = false;                                 // the work at a resource has begun

    void AddWorker(UnitBase* worker);
    void RemoveWorker(UnitBase& worker);
    void RemoveAllWorkers();
};
