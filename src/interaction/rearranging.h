#pragma once
#include "engine/core/event.h"
#include "foundation/scene/singletons.h"

/// Tells whether the player rearranges the city, and how: in edit mode, while placing a unit, or while placing one
/// picked up in edit mode. The windows of edit mode and of the placement take turns on the screen and follow this.
/// Meanwhile taps open no building, the grid shows, and whatever moves by itself (traffic, animals, cut scenes) hides,
/// by `OnChanged`.
///
///     Rearranging::OnChanged().Subscribe(this, [](bool isOn) { SetZoneView(isOn); });
class Rearranging : public HiddenSingleton<Rearranging> {
public:
    enum class Stage { None, EditMode, Placement, PlacementFromEditMode };

    static Stage Current() { return Existing() ? Existing()->_stage : Stage::None; }
    static bool IsOn() { return Current() != Stage::None; }
    static bool IsPlacement() { return Current() >= Stage::Placement; }
    /// True in edit mode, also while a unit that was picked up there is being placed.
    static bool IsEditMode() { return Current() == Stage::EditMode || Current() == Stage::PlacementFromEditMode; }
    static Event<bool>& OnChanged() { return Instance()._onChanged; }

    // ---- told by edit mode and by the placement
    static void BeginEditMode() { Set(Stage::EditMode); }
    static void BeginPlacement() { Set(IsEditMode() ? Stage::PlacementFromEditMode : Stage::Placement); }
    /// Ends the placement, and goes back to edit mode if it began there.
    static void EndPlacement() { Set(IsEditMode() ? Stage::EditMode : Stage::None); }
    static void End() { Set(Stage::None); }

private:
    static void Set(Stage stage);

    Event<bool> _onChanged;
    Stage _stage = Stage::None;
};
