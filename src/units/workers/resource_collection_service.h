#pragma once

class UnitBase;

/// Sends workers to a tree or a rock. The collection begins when the first worker is there, or when one of them finds
/// no place beside it. The unit's job remembers that the workers are sent.
namespace ResourceCollectionService {

/// Sends the workers of a resource whose job has just begun. A second call sends nobody.
void StartProcess(UnitBase& unit);
bool IsQueuesContainId(int unitId);

}  // namespace ResourceCollectionService
