#pragma once
#include "engine/core/event.h"
#include "foundation/scene/singletons.h"

/// The look of the city while the player rearranges it: the grid shows, and nothing distracts. Placement and edit mode
/// switch it; what moves by itself (traffic, animals, map animations, cut scenes) listens, and pauses or hides:
///
///     QuietWorld::OnChanged().Subscribe(this, [](bool isQuiet) { SetZoneView(isQuiet); });
class QuietWorld : public HiddenSingleton<QuietWorld> {
public:
    static void Set(bool isQuiet);
    static bool IsOn() { return Existing() && Existing()->_isOn; }
    static Event<bool>& OnChanged() { return Instance()._onChanged; }

private:
    Event<bool> _onChanged;
    bool _isOn = false;
};
