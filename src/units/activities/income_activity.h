#pragma once
#include "units/activities/timed_activity.h"

/// Base of the activities of buildings that earn by themselves: after some time the income is ready, and the tap that
/// collects it begins the next period. A period that is interrupted, because the building is upgraded or put away, goes
/// on afterwards from where it was.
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

/// The activity of a booker's house, a building that pays a limited number of rewards and then adds happiness like a
/// decoration. The record's `Capacity` counts the rewards.
class BookerHouseActivity final : public IncomeActivity {
public:
    using IncomeActivity::IncomeActivity;

private:
    std::optional<int> Period() const override;
    void Pay() override;
};
