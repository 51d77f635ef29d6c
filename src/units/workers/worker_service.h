#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"
#include "units/workers/workers_job.h"

class IWorkersWalkingFromStartActivity;

/// Takes workers out of the stock for `TechnoManager`, and sends their figures to the building.
namespace WorkerService {

int GetRequiredWorkersCount(const std::vector<ScriptableIntInt>& requirements);
/// Takes workers for a unit out of the stock: the city's own first, then temporary ones if they can fill all of the
/// gap. Temporary workers whom the unit's process has used up already are not asked for again. Without `mayHire` no
/// further ones are taken.
WorkerJobCount GetWorkersFromFreeWorkersPool(UnitBase& unit, int requiredWorkersCount, bool mayHire);
/// Sends workers to a building. The figures of workers in its picture stay hidden until each worker arrives.
void SetWalkingActivity(WorkersJob& job, IWorkersWalkingFromStartActivity& walkingActivity, UnitBase& unit,
                        const std::vector<ScriptableIntInt>& requirements);
/// Begins each word with a capital letter: "big_saw" becomes "Big_Saw".
std::string BreakWordToUpper(std::string text);

}  // namespace WorkerService
