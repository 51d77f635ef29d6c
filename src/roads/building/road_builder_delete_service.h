#pragma once
#include <vector>

#include "engine/scene/picking.h"

class UnitBase;

/// The road tool's other mode: a drag marks tiles, or takes their marks away, and a button deletes the marked ones.
class RoadBuilderDeleteService {
public:
    bool DeleteModeActive = false;

    int RoadToDeleteCount() const { return int(_deletesRoadPools.size()); }
    bool IsMarked(const UnitBase& road) const;

    /// A drag that begins on a marked tile takes marks away.
    void DragStart(const UnitBase& pressed) { _isAddingToPoolMode = !IsMarked(pressed); }
    /// In each frame of the drag.
    void UpdatesRoadForDelete(Vec2 fingerInWorld);
    void AddRoadToDeletePool(UnitBase& road);
    void RemoveRoadFromDeletePool(UnitBase& road);
    void ClearDeletePool();

    void DeleteSelectedRoad();
    /// A stored tile, unless it has to stay. Neighbours that are left alone go with it, and nothing is refunded.
    static void DeleteRoadUnit(UnitBase& road);

private:
    std::vector<Ref<UnitBase>> _deletesRoadPools;
    std::vector<Picking::Hit> _hits;  // kept for its memory
    bool _isAddingToPoolMode = true;
};
