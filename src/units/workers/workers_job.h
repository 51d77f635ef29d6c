#pragma once
#include <vector>

#include "engine/core/ref.h"
#include "units/parts/animation/composition_element.h"

class IActivity;
class UnitBase;

struct WorkerJobCount {
    int Main = 0;       // the city's own workers, who come back
    int Temporary = 0;  // used up
};

/// The workers of one running process. The unit's tap action holds it from `TechnoManager::TryStartJob` until
/// `FinishJob`; whoever waits for something keeps a `Ref` to it.
class WorkersJob : public Watched {
public:
    WorkersJob(IActivity& activity, ::WorkerJobCount count);

    Ref<IActivity> Activity;
    ::WorkerJobCount WorkerJobCount;
    std::vector<Ref<UnitBase>> Workers;                             // figures on the map
    std::vector<WorkerAnimationCompositionElement> ComparableKeys;  // still waiting for a walker
    bool AreCollectorsSent = false;                                 // to a resource
    bool IsActivityStarted = false;                                 // the work at a resource has begun

    void AddWorker(UnitBase* worker);
    /// The figures disappear.
    void RemoveWorker(UnitBase& worker);
    void RemoveAllWorkers();
};
