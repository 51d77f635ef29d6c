#pragma once
#include "units/actions/unit_action_base.h"

/// The tap action of a building in a friend's city: its processes stand still, and a tap helps the friend if the
/// building offers that.
class GuestUnitAction final : public UnitActionBase {
public:
    explicit GuestUnitAction(UnitBase& unit);

    /// Chooses by lot the buildings where a visitor may help, once the world is loaded. The player's own city has none.
    static void SetRandomGuestAction();
    static bool IsUnitForGuestAction(int sid);

    void Click() override;
    /// Shows a building at rest and a field with a ripe crop, whatever goes on there in the friend's own game.
    void Restore() override;
};
