#pragma once
#include "units/activities/timed_activity.h"

/// Base of the buildings that earn by themselves: a period runs, the building is ready, and the tap that collects
/// begins the next period. What an upgrade or the stock interrupts goes on afterwards from where it was.
class IncomeActivity : public TimedActivity {
public:
    explicit IncomeActivity(UnitBase& unit) : TimedActivity(unit) {}

    void Start() final;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() final;
    void Restore() final;
    void Reset() final;

protected:
    /// Seconds of the next period; nothing when there is none.
    virtual std::optional<int> Period() const = 0;
    virtual void Pay() = 0;
    /// Gives the materials, and tells of each.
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

/// Pays a number of times, which the record's `Capacity` counts, and then pleases like a decoration.
class BookerHouseActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};
