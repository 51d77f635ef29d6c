#pragma once
#include "units/actions/unit_action_base.h"

// The tap actions of buildings that have a window of their own.

class SwapHouseUnitAction final : public UnitActionBase {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;
};

class BookerHouseUnitAction final : public UnitActionBase {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;
};

class MissionHouseUnitAction final : public UnitActionBase {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;
};

class OrderHouseUnitAction final : public UnitActionBase {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;
};

class PortUnitAction final : public UnitActionBase {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;
    /// Continues the port's processes, and tells `PortManager` that the port is there. In a friend's city the port has
    /// another tap action.
    void Restore() override;
};
