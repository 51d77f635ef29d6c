#pragma once
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

class IActivity;
class UnitBase;

/// Starts the activities of buildings, such as crafts and upgrades: takes the price, lends the buildings workers, and
/// gets the workers back.
///
///     if (!TechnoManager::TryStartJob(unit, *unit.UpgradeActivity, false)) OfferWhatIsMissing();
///
/// Workers are materials of the stock. Those who live in the city come back; temporary ones are used up.
class TechnoManager final : public Representative<TechnoManager>, public IManager {
public:
    /// The materials that stand for workers: `MainId` for the city's own who are free, `TemporaryId` for the temporary
    /// ones of the current world.
    static constexpr int MainId = 32;
    static int TemporaryId();

    /// How many workers live in the city, free or at work. They are counted anew at every load.
    static int Total() { return Instance() ? Instance()->_total : 0; }
    /// Counts the workers, when all dwellings of the world are there and nobody works yet.
    static void OnUnitInstantiated();
    /// Counts the workers that dwellings have brought to the city, or taken along when `actual` is negative. Returns
    /// how many more workers are free: fewer than have come, when a house has gone while its workers were out.
    static int OnAddedCapacity(int actual);
    static void OnRemovedCapacity(int actual) { OnAddedCapacity(-actual); }

    /// Takes the price of an activity, lends the unit workers and starts the activity. False, and nothing has changed,
    /// when it cannot start or be paid. With `isImmediately` it needs nobody and is complete at once. A job that the
    /// unit had before ends.
    [[nodiscard]] static bool TryStartJob(UnitBase& unit, IActivity& activity, bool isImmediately);
    /// After a load, lends a running craft or upgrade its workers again, unless it has them. Nothing else is charged.
    static void RestoreJobForUnitWithActivity(UnitBase& unit, IActivity& activity);
    /// Ends the unit's job, if it has one, and takes its workers back.
    static void FinishJob(UnitBase& unit);

    Routine Load(GameState) override;

private:
    void SetTotal(int total);
    /// How many of the city's workers are neither free nor at work, such as those of a job that is just ending.
    static int Missing();

    int _total = 0;
};
