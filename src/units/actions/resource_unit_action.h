#pragma once
#include "units/actions/unit_action_base.h"

class ResourceCraftingActivity;

/// Handles taps on a tree or a rock: the first shows what clearing it away costs and yields, the second sends workers.
class ResourceUnitAction final : public UnitActionBase, public Watched {
public:
    using UnitActionBase::UnitActionBase;
    void Click() override;

private:
    ResourceCraftingActivity& Activity() const;
    void Collect();
    void OfferWhatIsMissing();
};
