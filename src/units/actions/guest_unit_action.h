#pragma once
#include "units/actions/unit_action_base.h"

/// A building in a friend's city: none of its processes run, and a tap helps there if the building offers it.
class GuestUnitAction final : public UnitActionBase {
public:
    explicit GuestUnitAction(UnitBase& unit);

    /// Draws the buildings that offer it, once the world has been loaded. At home there are none.
    static void SetRandomGuestAction();
    static bool IsUnitForGuestAction(int sid);

    void Click() override;
    /// Shows the building at rest, and a field with a ripe crop.
    void Restore() override;
};
