#pragma once
#include <vector>

#include "engine/ui/pointers.h"
#include "tools/units_constructor/stage/draggable.h"

class Camera;

namespace UnitsConstructor {

class CompositionGroup;
class UConstructorNotification;
class UConstructorUnit;
class ViewModesService;

/// Moves what the stage's view modes allow, by the mouse and the arrow shortcuts. The right mouse button moves the
/// camera. The handler's object is the parent of everything on the stage, so it gets the drags that elements leave to
/// it.
class DragHandler : public Component, public PointerHandler, public IDraggable {
public:
    void SetDependency(const ViewModesService& viewModesService, InputHandler& inputHandler, UConstructorUnit& unit,
                       UConstructorNotification& notification, CompositionGroup& compositionGroup);
    /// Called when the view modes have changed, or the things on the stage that they let the mouse move.
    void ReloadGroup();
    void OnChangePosition(Vec2 coords) override;

    unsigned PointerKinds() const override { return KindBit(PointerKind::Drag); }
    bool TakesButton(PointerKind, Key) const override { return true; }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<DragHandler>& f);

private:
    Ref<Camera> _cameraMain;
    Ref<InputHandler> _inputHandler;
    const ViewModesService* _viewModesService = nullptr;
    Ref<UConstructorUnit> _unit;
    Ref<UConstructorNotification> _notification;
    Ref<CompositionGroup> _compositionGroup;
    std::vector<Ref<IDraggable>> _activeElements;
    ArrowKeys _arrows;
};

}  // namespace UnitsConstructor
