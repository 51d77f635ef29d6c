#pragma once
#include "units/activities/timed_activity.h"

/// Base of the activities of buildings that earn by themselves: after some time the income is ready, and the tap that
/// collects it begins the next period. A period interrupted by an upgrade, or by putting the building away, goes on
/// afterwards from where it was.
class IncomeActivity : public TimedActivity {
public:
    explicit IncomeActivity(UnitBase& unit) : TimedActivity(unit) {}

    void Start() final;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() final;
    void Restore() final;
    void Reset() final;

protected:
    /// The seconds until the next income; no value when there will be none.
    virtual std::optional<int> Period() const = 0;
    virtual void Pay() = 0;
    /// Gives the player an income, and publishes an event for each of its materials.
    void PayGolden(const std::vector<ScriptableIntInt>& income, EventType reason) const;
};

/// The activity of a dwelling, which pays rent.
class LivingCraftingActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};

/// The activity of a shop, whose takings come partly by chance.
class GoldenCraftingActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};

/// The activity of a booker's house, which pays a limited number of rewards, counted by the record's `Capacity`, and
/// then adds happiness like a decoration.
class BookerHouseActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};
