#pragma once
#include "engine/core/current.h"
#include "engine/core/ref.h"

/// Keeps the looks of all units up to date while a world is on the screen: it is the one listener that tells all
/// bubbles about time, zoom, settings and the stock. It also starts the map's sounds. `UnitsManager` makes it when the
/// world has been loaded.
class UnitsLook : public Current<UnitsLook>, public Watched {
public:
    UnitsLook();

    /// Works out anew what the bubbles of the player's own city say.
    void RefreshBubbles();
    /// True when the player wants bubbles to show running processes. A change of this setting is announced before it is
    /// stored, so bubbles ask this function and not the settings.
    static bool ShowsProcesses();

    bool IsSchemeActive = false;  // the city shows its plan, see `PlanViewController`

private:
    bool _showsProcesses;
};
