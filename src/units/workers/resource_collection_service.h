#pragma once

class UnitBase;

/// Sends workers to a tree or a rock. Its collection begins when the first is there, or when one of them finds no
/// place beside it. The unit's job remembers that they are sent.
namespace ResourceCollectionService {

/// For a resource whose job has just begun. A second call sends nobody.
void StartProcess(UnitBase& unit);
bool IsQueuesContainId(int unitId);

}  // namespace ResourceCollectionService
