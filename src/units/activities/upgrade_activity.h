#pragma once
#include "gamedata/units/unit_admin_item.h"
#include "units/activities/timed_activity.h"

/// Raises a unit by one level: once the time is over, a tap gives the unit its new level.
class UpgradeActivityBase : public TimedActivity {
public:
    /// `type` says what the new level brings to the city, such as workers or room: see `ApplyUpgradeEffects`.
    UpgradeActivityBase(UnitBase& unit, ActivityType type) : TimedActivity(unit, Deadline::UpgradeTime), _type(type) {}

    /// The price of the unit's next level. For a building site, it grows with the number of such buildings that the
    /// player has. A level that costs bucks costs nothing else.
    static std::vector<ScriptableIntInt> PriceOfNextLevel(const UnitBase& unit);
    /// True when the city has the buildings that the unit's next level needs.
    static bool HasInfrastructure(const UnitBase& unit);
    /// Counts the buildings in the city that are of the required kind and have at least the required level.
    static int CountMeeting(const InfrastructureRequirement& need);

    std::vector<ScriptableIntInt> GetRequirements() const override { return PriceOfNextLevel(_unit); }
    /// True when the upgrade can start: the unit has a next level not yet under way, the stock holds its price, and the
    /// city has the buildings that it needs.
    bool IsValid() const override;
    std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    void GiveReady() override;
    void Restore() override;

private:
    const UnitLevelItem* NextLevel() const;
    void ShowRunning();

    const ActivityType _type;
};

/// The upgrade of everything but zones: builders walk to the scaffold at the building.
class UpgradeActivityWithWalkingWorkers final : public UpgradeActivityBase, public IWorkersWalkingFromStartActivity {
public:
    using UpgradeActivityBase::UpgradeActivityBase;

    std::span<const ElementData> CompositionElements() const override { return ElementsOf(Animation(1).Upgrade); }
    void PlayCompositionByElementName(const std::string& name) override;
    void Initialize() override;
};

/// Opens a zone of the land, and shows a countdown over the zone until it is ready.
class ZoneUpgradeActivity final : public UpgradeActivityBase {
public:
    explicit ZoneUpgradeActivity(UnitBase& zone) : UpgradeActivityBase(zone, ActivityType::ZoneUpgradeActivity) {}

    bool IsImmediate = false;  // asks for the special price, for which the zone is ready at once

    std::vector<ScriptableIntInt> GetRequirements() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    void Restore() override;

private:
    void ShowCountdown();
};
