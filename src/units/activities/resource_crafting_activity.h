#pragma once
#include "units/activities/timed_activity.h"

class ResourceAdminItem;

enum class CollectionStatus { Default, InWay, Collection };

/// Clears a tree or a rock away: workers walk there and work for a while, and the yield goes to the stock without
/// another tap. After a load the work goes on without another walk.
class ResourceCraftingActivity final : public TimedActivity {
public:
    explicit ResourceCraftingActivity(UnitBase& unit);

    const ResourceAdminItem& AdminItem() const { return _adminItem; }
    CollectionStatus Status() const { return _status; }
    bool IsEnoughMaterialsOnStock() const { return TimedActivity::IsValid(); }
    /// True when something is left of the tree or rock that nobody is collecting yet.
    bool IsEnoughCapacity() const;
    /// True from the payment for clearing the tree or rock away until the work is finished.
    bool IsOrdered() const { return _ordered > 0; }
    /// Begins the work at the tree or rock, when the first worker is there or none can come.
    void StartResourceCollection();

    std::vector<ScriptableIntInt> GetRequirements() const override;
    bool IsValid() const override { return IsEnoughMaterialsOnStock() && IsEnoughCapacity(); }
    std::optional<TransactionContext> ContextOfSpentMaterialsForStartActivity() const override;
    void Start() override;
    void ImmediatelyCompleteProcess() override {}
    void GiveReady() override;
    void Restore() override;

private:
    void OnDeadline() override { GiveReady(); }

    const ResourceAdminItem& _adminItem;
    CollectionStatus _status = CollectionStatus::Default;
    int _ordered = 0;           // collections that are paid and not finished
    bool _isExhausted = false;  // nothing is left, and the unit is gone at the end of this frame
};
