#pragma once
#include <memory>

#include "units/unit_data.h"

class UnitBase;
class WorkersJob;

/// What a tap on a unit does, and the owner of the unit's state. Most units have this very class: a tap opens their
/// window, ends a process in its last seconds, or collects what is ready.
class UnitActionBase {
public:
    explicit UnitActionBase(UnitBase& unit);
    virtual ~UnitActionBase();

    /// The unit may have another tap action afterwards.
    virtual void Click();
    /// After the world has been loaded, or the unit placed: what ran goes on.
    virtual void Restore();

    ::ActionState ActionState() const;
    /// The bubble and the timer follow.
    void SetActionState(::ActionState state);
    /// A blocked unit tells the player why it is not.
    bool IsClickable() const;

    std::unique_ptr<WorkersJob> WorkerJob;  // while a process with a price runs

protected:
    UnitBase& _unit;
};
