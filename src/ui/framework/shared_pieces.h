#pragma once
#include "engine/ui/rect_transform.h"

/// What the interface's root holds beside the windows. These pieces do nothing yet; each gets its own file when it
/// does.

/// The counters along the upper edge.
class MainDashboardPanel : public Component {};
/// Names a material that the player has tapped, before a second tap spends it.
class CurrencyConfirmationTip : public Component {
public:
    void CleanUp() {}
};
/// Explains what the player holds a finger on.
class TipPanelV2 : public Component {
public:
    static Routine LoadDependency() { co_return; }
};
class TipPanelRecipeV1 : public Component {};
/// Asks before something is collected.
class CollectionConfirmationPanel : public Component {};
/// The buttons beside a building that is being placed.
class PlacementModePanel : public Component {};
/// A hand that points at things.
class PointerElement : public Component {};
/// Darkens all but one thing.
class TutorialFocusV2 : public Component {};
/// Lets only some things be dragged.
class UiDragBlocker : public Component {};
