#pragma once

class UnitBase;

/// Sends workers to a tree or a rock. The collection begins when the first worker is there, or when one finds no place
/// beside it. The job remembers that its workers were sent.
namespace ResourceCollectionService {

/// Sends the workers of a job that has just begun. A second call sends nobody.
void StartProcess(UnitBase& unit);
bool IsQueuesContainId(int unitId);

}  // namespace ResourceCollectionService
