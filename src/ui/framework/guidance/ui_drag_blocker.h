#pragma once
#include <functional>
#include <vector>

#include "engine/ui/pointers.h"

/// Lies over the whole interface during a tutorial step that asks for a drag, and hands drags on only to the step's
/// objects. The blocker in use is `UISystem::UiDragBlocker()`.
class UiDragBlocker : public Component, public PointerHandler {
public:
    /// Lets the player drag only these objects, and calls back after each drop, until `Reset`. Without `isNeedRealDrop`
    /// the object is put back before it hears of the drop.
    void UiBlockAllExcept(bool isNeedRealDrop, std::function<void()> dropCallback, std::vector<Ref<Object>> objects);
    void Reset();
    bool IsActive() const { return GetObject().IsActive(); }
    bool CanTargetBeDragged() const;
    /// How often the player has ever dragged an object to where a tutorial asked for it. The object itself calls
    /// `CountObeyedDrag`, since it alone knows whether it was dropped in the right place.
    int ObeyedDrags() const { return _obeyedDrags; }
    void CountObeyedDrag() { ++_obeyedDrags; }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;

private:
    void BeginDrag(const PointerEvent& event);
    void EndDrag(const PointerEvent& event);

    std::vector<Ref<Object>> _canBeDragged;
    std::function<void()> _dropCallback;
    Ref<Object> _draggableObject;
    Vec2 _beginDragPos{0, 0};
    int _finger = 0, _obeyedDrags = 0;
    bool _isNeedRealDrop = false;
};
