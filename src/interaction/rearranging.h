#pragma once
#include "engine/core/event.h"
#include "foundation/scene/singletons.h"

/// Whether the player rearranges the city, and how: in edit mode, with a unit in his hand, or with one that he has
/// picked up there. The windows of the two take turns on the screen and follow this. Meanwhile taps open no building,
/// the grid shows, and nothing distracts: what moves by itself (traffic, animals, cut scenes) listens, and hides.
///
///     Rearranging::OnChanged().Subscribe(this, [](bool isOn) { SetZoneView(isOn); });
class Rearranging : public HiddenSingleton<Rearranging> {
public:
    enum class Stage { None, EditMode, Placement, PlacementFromEditMode };

    static Stage Current() { return Existing() ? Existing()->_stage : Stage::None; }
    static bool IsOn() { return Current() != Stage::None; }
    static bool IsPlacement() { return Current() >= Stage::Placement; }
    /// Also while a placement has taken its turn.
    static bool IsEditMode() { return Current() == Stage::EditMode || Current() == Stage::PlacementFromEditMode; }
    static Event<bool>& OnChanged() { return Instance()._onChanged; }

    // ---- told by edit mode and by the placement
    static void BeginEditMode() { Set(Stage::EditMode); }
    static void BeginPlacement() { Set(IsEditMode() ? Stage::PlacementFromEditMode : Stage::Placement); }
    /// Back to edit mode if it began there.
    static void EndPlacement() { Set(IsEditMode() ? Stage::EditMode : Stage::None); }
    static void End() { Set(Stage::None); }

private:
    static void Set(Stage stage);

    Event<bool> _onChanged;
    Stage _stage = Stage::None;
};
