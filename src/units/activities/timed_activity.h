#pragma once
#include "engine/core/event.h"
#include "units/unit_activity.h"
#include "units/unit_data.h"

class EventData;
struct UnitAnimation;

/// Base of the activities that wait for a deadline in the unit's record. However often an activity is started or
/// restored, it listens to the clock once. It ends earlier or later when the deadline in the record is changed.
class TimedActivity : public IActivity {
public:
    /// True when the stock holds the price of starting.
    bool IsValid() const override;
    void Reset() override;
    void Stop() override;

protected:
    enum class Deadline { UpgradeTime, CraftingTime };
    explicit TimedActivity(UnitBase& unit, Deadline deadline = Deadline::CraftingTime)
        : _unit(unit), _deadline(deadline) {}

    /// Sets the deadline this many seconds from now, and waits for it.
    void RunFor(int seconds);
    /// Waits for the deadline that the record has.
    void Wait();
    bool IsDue() const;
    /// Called every second from the deadline on, until the activity is stopped.
    virtual void OnDeadline() { ImmediatelyCompleteProcess(); }

    ActionState State() const;
    void SetState(ActionState state);
    /// True in the states `Upgrade` and `ReadyUpgrade`, in which the unit does nothing else.
    bool IsBeingUpgraded() const;
    /// The names of the animations of the current level, or with `levelOffset` 1 of the next one; all empty where there
    /// is no such level.
    const UnitAnimation& Animation(int levelOffset = 0) const;
    /// The elements of a composition of animations; empty when there is none of that name.
    static std::span<const ElementData> ElementsOf(const std::string& compositionName);
    /// Tells the game of something that has happened at this unit.
    void Publish(EventData&& event) const;
    /// Puts materials into the stock, and shows them flying there from this unit. A full stock takes them as well:
    /// callers who want to ask the player about that do so before.
    void Give(std::vector<ScriptableIntInt> materials, TransactionContext context) const;

    UnitBase& _unit;

private:
    void SetDeadline(std::int64_t time);

    const Deadline _deadline;
    Subscription _tick = 0;
};
