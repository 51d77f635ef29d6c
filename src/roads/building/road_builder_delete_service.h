#pragma once
#include <vector>

#include "engine/scene/picking.h"

class UnitBase;

/// The road tool's mode for deleting: a drag marks tiles, or takes their marks away, and a button deletes the marked
/// ones.
class RoadBuilderDeleteService {
public:
    bool DeleteModeActive = false;

    int RoadToDeleteCount() const { return int(_deletesRoadPools.size()); }
    bool IsMarked(const UnitBase& road) const;

    /// Begins a drag that marks road tiles for deletion, or takes marks away if it begins on a marked tile.
    void DragStart(const UnitBase& pressed) { _isAddingToPoolMode = !IsMarked(pressed); }
    /// Marks the road tile under the finger for deletion, or takes its mark away, in each frame of a drag.
    void UpdatesRoadForDelete(Vec2 fingerInWorld);
    void AddRoadToDeletePool(UnitBase& road);
    void RemoveRoadFromDeletePool(UnitBase& road);
    void ClearDeletePool();

    void DeleteSelectedRoad();
    /// Deletes a saved road tile, unless it has to stay, like the road into the city. Neighbours that then touch no
    /// other road tile are deleted too, and nothing is refunded.
    static void DeleteRoadUnit(UnitBase& road);

private:
    std::vector<Ref<UnitBase>> _deletesRoadPools;
    std::vector<Picking::Hit> _hits;  // a field only to reuse its memory
    bool _isAddingToPoolMode = true;
};
