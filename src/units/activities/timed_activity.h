#pragma once
#include "engine/core/event.h"
#include "units/unit_activity.h"
#include "units/unit_data.h"

class EventData;
struct UnitAnimation;

/// Base of the activities that wait for a deadline in the unit's record. However often one is started or restored, it
/// listens to the clock once; whoever changes the deadline in the record changes when it ends.
class TimedActivity : public IActivity {
public:
    /// The stock holds the price.
    bool IsValid() const override;
    void Reset() override;
    void Stop() override;

protected:
    enum class Deadline { UpgradeTime, CraftingTime };
    explicit TimedActivity(UnitBase& unit, Deadline deadline = Deadline::CraftingTime)
        : _unit(unit), _deadline(deadline) {}

    /// Sets the deadline so many seconds from now, and waits for it.
    void RunFor(int seconds);
    /// Waits for the deadline that the record has.
    void Wait();
    bool IsDue() const;
    /// Once every second from the deadline on, until the activity is stopped.
    virtual void OnDeadline() { ImmediatelyCompleteProcess(); }

    ActionState State() const;
    void SetState(ActionState state);
    /// Upgrade or ReadyUpgrade: the unit does nothing else then.
    bool IsBeingUpgraded() const;
    /// The compositions of the current level, or with 1 of the next one; all empty where there is no such level.
    const UnitAnimation& Animation(int levelOffset = 0) const;
    /// Empty for a composition that there is not.
    static std::span<const ElementData> ElementsOf(const std::string& compositionName);
    /// Tells the game of something that has happened at this unit.
    void Publish(EventData&& event) const;
    /// Into the stock, flying from this unit. A full one takes it as well: whoever asks first does so before.
    void Give(std::vector<ScriptableIntInt> materials, TransactionContext context) const;

    UnitBase& _unit;

private:
    void SetDeadline(std::int64_t time);

    const Deadline _deadline;
    Subscription _tick = 0;
};
