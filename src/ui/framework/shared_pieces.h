#pragma once
#include "engine/ui/rect_transform.h"

/// What the interface's root holds beside the windows. These pieces do nothing yet; each gets its own file when it
/// does.

/// The counters along the upper edge.
// TODO: dashboard.
class MainDashboardPanel : public Component {};
/// Names a material that the player has tapped, before a second tap spends it.
// TODO: confirming a payment by a second tap.
class CurrencyConfirmationTip : public Component {
public:
    void CleanUp() {}
};
/// Explains what the player holds a finger on.
// TODO: tips.
class TipPanelV2 : public Component {
public:
    static Routine LoadDependency() { co_return; }
};
// TODO: tips for recipes.
class TipPanelRecipeV1 : public Component {};
/// The buttons beside a building that is being placed.
// TODO: placement mode.
class PlacementModePanel : public Component {};
/// Lets only some things be dragged.
// TODO: tutorial: limits on dragging.
class UiDragBlocker : public Component {};
