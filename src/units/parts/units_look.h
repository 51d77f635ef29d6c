#pragma once
#include "engine/core/current.h"
#include "engine/core/ref.h"

/// Keeps the looks of all units up to date: the one listener that tells all bubbles about time, zoom, settings and the
/// stock. Also starts the map's sounds. `UnitsManager` makes it when the world has been loaded.
class UnitsLook : public Current<UnitsLook>, public Watched {
public:
    UnitsLook();

    void RefreshBubbles();
    /// True when the player wants bubbles to show running processes. A change of this setting is announced before it is
    /// stored, so bubbles ask this function and not the settings.
    static bool ShowsProcesses();

    bool IsSchemeActive = false;  // the city shows its plan, see `PlanViewController`

private:
    bool _showsProcesses;
};
