#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

class IActivity;
class UnitBase;

/// Starts what buildings do: takes the price, lends them workers and gets the workers back.
///
///     if (!TechnoManager::TryStartJob(unit, *unit.UpgradeActivity, false)) OfferWhatIsMissing();
///
/// Workers are materials of the stock. Those who live in the city come back; temporary ones are used up.
class TechnoManager final : public Representative<TechnoManager>, public IManager {
public:
    /// The materials: the city's own workers who are free, and the temporary ones of this world.
    static constexpr int MainId = 32;
    static int TemporaryId();

    /// All who live in the city, free or at work. It is counted anew at every load.
    static int Total() { return Instance() ? Instance()->_total : 0; }
    /// All dwellings of the world are there, and nobody works yet.
    static void OnUnitInstantiated();
    /// Dwellings have brought workers, or taken them along. Answers how many more are free: not all, when a house has
    /// gone while its workers were out.
    static int OnAddedCapacity(int actual);
    static void OnRemovedCapacity(int actual) { OnAddedCapacity(-actual); }

    /// False, and nothing has changed, when the activity cannot start or be paid. With `isImmediately` it needs nobody
    /// and is complete at once. A job that the unit had before ends.
    [[nodiscard]] static bool TryStartJob(UnitBase& unit, IActivity& activity, bool isImmediately);
    /// A running process takes its workers again after a load, unless it has them. Nothing else is charged.
    static void RestoreJobForUnitWithActivity(UnitBase& unit, IActivity& activity);
    /// Harmless for a unit without a job.
    static void FinishJob(UnitBase& unit);

    Routine Load(GameState) override;

private:
    void SetTotal(int total);
    /// Those who live here, but are neither free nor at work.
    static int Missing();

    int _total = 0;
};
