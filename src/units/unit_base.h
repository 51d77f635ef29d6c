#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "gamedata/units/admin_unit_controller.h"

/// How a unit is drawn.
class IView {
public:
    virtual ~IView() = default;
    /// Where bubbles over it stand.
    virtual Vec2 PointerPosition() const = 0;
};

/// Where a unit stands on the grid.
class IReplace {
public:
    virtual ~IReplace() = default;
    virtual bool OnUndiscoveredTerritory() const = 0;
};

/// A building that makes something possible: how much, or with `isNeedDelta` only what its latest upgrade has added.
class ICapacity {
public:
    virtual ~ICapacity() = default;
    virtual int GetCapacityAmount(bool isNeedDelta) const = 0;
};
class IStorage : public ICapacity {};  // room in the stock
class IDecor : public ICapacity {};    // happiness
class ILiving : public ICapacity {};   // workers

/// Anything that stands on the city's grid. Nothing does yet.
class UnitBase : public Component {
public:
    ::UnitData UnitData;
    std::unique_ptr<AdminUnitController> UnitAdminData;  // nothing for road tiles and workers
    std::unique_ptr<IView> UnitView;
    std::unique_ptr<IReplace> ReplaceComponent;

    bool IsUpgrade() const { return false; }
    bool IsReadyUpgrade() const { return false; }
};
