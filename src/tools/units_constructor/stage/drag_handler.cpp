/*
 * Moves the camera, or the things that the view modes choose, as drags and arrow shortcuts arrive.
 * ReloadGroup turns the modes into the list _activeElements, and OnChangePosition passes a
 * movement on to its entries, so several modes at once move their things together. SetDependency
 * must be called before ReloadGroup.
 */
#include "tools/units_constructor/stage/drag_handler.h"

#include "engine/render/camera.h"
#include "tools/units_constructor/assembly/view_modes_service.h"
#include "tools/units_constructor/stage/composition.h"
#include "tools/units_constructor/stage/unit_parts.h"

namespace UnitsConstructor {

void DragHandler::Describe(Fields<DragHandler>& f) {
    f.Base<Component>();
    f("camera", &DragHandler::_cameraMain);
}

void DragHandler::SetDependency(const ViewModesService& viewModesService, InputHandler& inputHandler,
                                UConstructorUnit& unit, UConstructorNotification& notification,
                                CompositionGroup& compositionGroup) {
    _viewModesService = &viewModesService;
    _inputHandler = &inputHandler;
    _unit = &unit;
    _notification = &notification;
    _compositionGroup = &compositionGroup;
}

void DragHandler::ReloadGroup() {
    using enum ViewModesService::Mode;
    const ViewModesService& modes = *_viewModesService;
    _activeElements.clear();
    if (modes.IsOn(LockedAnimationGroup)) _activeElements.emplace_back(_compositionGroup);
    if (modes.IsOn(NotificationPositioning)) _activeElements.emplace_back(_notification);
    if (modes.IsOn(SpriteOffset)) _activeElements.emplace_back(_unit);
    _notification->GetObject().SetActive(modes.IsOn(NotificationPositioning) && _notification->IsPlaced());
    // The arrow shortcuts move either what the view modes have chosen or the composition's selected element, so one
    // always stops listening to them before the other begins.
    if (_activeElements.empty()) _arrows.UnSubscribe();
    _compositionGroup->SetChildrenIsDraggable(_activeElements.empty());
    // Subscribe does nothing if the shortcuts are already held, which is enough here: the callback
    // reads _activeElements when a shortcut is used.
    if (!_activeElements.empty()) _arrows.Subscribe(*_inputHandler, *this);
}

void DragHandler::OnChangePosition(Vec2 coords) {
    for (const auto& element : _activeElements)
        if (element) element->OnChangePosition(coords);
}

void DragHandler::OnPointer(const PointerEvent& event) {
    if (event.Button != Key::MouseRight) return OnChangePosition(event.Delta);
    Object& camera = _cameraMain->GetObject();
    // The camera goes against the drag so that the stage follows the mouse: from x = 5, a drag of
    // 2 puts it at 3.
    camera.SetPosition(camera.Position() - event.Delta);
}

}  // namespace UnitsConstructor
