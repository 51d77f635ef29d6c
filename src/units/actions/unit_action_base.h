#pragma once
#include <memory>

#include "units/unit_data.h"

class UnitBase;
class WorkersJob;

/// Handles taps on a unit, and owns the unit's state. Most units have this very class: a tap opens their window, ends a
/// process in its last seconds, or collects what is ready.
class UnitActionBase {
public:
    explicit UnitActionBase(UnitBase& unit);
    virtual ~UnitActionBase();

    /// Handles a tap on the unit, which may have another tap action afterwards.
    virtual void Click();
    /// Continues the unit's processes, after the world has been loaded or the unit was placed.
    virtual void Restore();

    ::ActionState ActionState() const;
    /// Sets the unit's state, and updates its bubble and its timer.
    void SetActionState(::ActionState state);
    /// False when the unit is blocked; a message then tells the player why.
    bool IsClickable() const;

    std::unique_ptr<WorkersJob> WorkerJob;  // only while a process with a price runs

protected:
    UnitBase& _unit;
};
