#pragma once
#include "units/activities/timed_activity.h"

/// Base of the activities of buildings that earn by themselves: a period runs, the building is ready, and the tap that
/// collects begins the next period. A period that an upgrade or the stock interrupts goes on afterwards from where it
/// was.
class IncomeActivity : public TimedActivity {
public:
    explicit IncomeActivity(UnitBase& unit) : TimedActivity(unit) {}

    void Start() final;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() final;
    void Restore() final;
    void Reset() final;

protected:
    /// The length of the next period in seconds; no value when there is none.
    virtual std::optional<int> Period() const = 0;
    virtual void Pay() = 0;
    /// Gives the player the materials, and publishes an event for each.
    void PayGolden(const std::vector<ScriptableIntInt>& income, EventType reason) const;
};

/// A dwelling's rent.
class LivingCraftingActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};

/// A shop's takings, of which some come by chance.
class GoldenCraftingActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};

/// The rewards of a booker's house. It pays a number of times, which the record's `Capacity` counts, and then adds
/// happiness like a decoration.
class BookerHouseActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};
