#pragma once
#include "gamedata/units/unit_admin_item.h"
#include "units/activities/timed_activity.h"

/// Raises a unit by one level: the deadline runs, the unit is ready, and a tap hands the new level out.
class UpgradeActivityBase : public TimedActivity {
public:
    /// `type` says what else the new level brings.
    UpgradeActivityBase(UnitBase& unit, ActivityType type) : TimedActivity(unit, Deadline::UpgradeTime), _type(type) {}

    /// A building site's price grows with the buildings of its kind that the player has. A level that costs bucks costs
    /// nothing else.
    static std::vector<ScriptableIntInt> PriceOfNextLevel(const UnitBase& unit);
    /// The buildings that the next level needs stand.
    static bool HasInfrastructure(const UnitBase& unit);
    /// How many buildings there are of that kind and at least that level.
    static int CountMeeting(const InfrastructureRequirement& need);

    std::vector<ScriptableIntInt> GetRequirements() const override { return PriceOfNextLevel(_unit); }
    /// There is a next level that is not under way yet, the stock holds its price, and the buildings that it needs
    /// stand.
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

/// The upgrade of everything but zones: builders walk to the scaffold.
class UpgradeActivityWithWalkingWorkers final : public UpgradeActivityBase, public IWorkersWalkingFromStartActivity {
public:
    using UpgradeActivityBase::UpgradeActivityBase;

    std::span<const ElementData> CompositionElements() const override { return ElementsOf(Animation(1).Upgrade); }
    void PlayCompositionByElementName(const std::string& name) override;
    void Initialize() override;
};

/// Opens a zone, under a timer of its own.
class ZoneUpgradeActivity final : public UpgradeActivityBase {
public:
    explicit ZoneUpgradeActivity(UnitBase& zone) : UpgradeActivityBase(zone, ActivityType::ZoneUpgradeActivity) {}

    bool IsImmediate = false;  // the special price is meant, for which it is ready at once

    std::vector<ScriptableIntInt> GetRequirements() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override;
    void Restore() override;

private:
    void ShowCountdown();
};
