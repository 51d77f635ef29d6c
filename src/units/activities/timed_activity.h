#pragma once
#include "engine/core/event.h"
#include "units/unit_activity.h"
#include "units/unit_data.h"

class EventData;
struct UnitAnimation;

/// Base of the activities that wait for a deadline in the unit's record, such as crafts and upgrades. An activity
/// follows changes of the deadline, and subscribes to the clock only once, however often it is started or restored.
class TimedActivity : public IActivity {
public:
    /// True when the stock holds what starting the activity costs.
    bool IsValid() const override;
    void Reset() override;
    void Stop() override;

protected:
    enum class Deadline { UpgradeTime, CraftingTime };
    explicit TimedActivity(UnitBase& unit, Deadline deadline = Deadline::CraftingTime)
        : _unit(unit), _deadline(deadline) {}

    /// Sets the activity's deadline this many seconds from now, and waits for it.
    void RunFor(int seconds);
    /// Waits for the deadline in the unit's record.
    void Wait();
    bool IsDue() const;
    /// Called every second from the deadline on, until the activity is stopped.
    virtual void OnDeadline() { ImmediatelyCompleteProcess(); }

    ActionState State() const;
    void SetState(ActionState state);
    /// True in the states `Upgrade` and `ReadyUpgrade`.
    bool IsBeingUpgraded() const;
    /// The names of the unit's animations at its level, or at the next with `levelOffset` 1; empty without that level.
    const UnitAnimation& Animation(int levelOffset = 0) const;
    /// The pictures and animations of a composition, shown together around a building; empty for an unknown name.
    static std::span<const ElementData> ElementsOf(const std::string& compositionName);
    void Publish(EventData&& event) const;
    /// Puts materials into the stock, even a full one, and shows them flying there from this unit. Callers that want to
    /// ask the player about a full stock must do so before.
    void Give(std::vector<ScriptableIntInt> materials, TransactionContext context) const;

    UnitBase& _unit;

private:
    void SetDeadline(std::int64_t time);

    const Deadline _deadline;
    Subscription _tick = 0;
};
