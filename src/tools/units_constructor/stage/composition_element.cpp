#include "tools/units_constructor/stage/composition_element.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/picking.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/stage/composition.h"

namespace UnitsConstructor {

void UConstructorCompositionElement::OnCreate() {
    _spriteRenderer = &GetObject().GetOrAdd<SpriteRenderer>();
    _collider = &GetObject().GetOrAdd<PolygonCollider>();
    _animator = &GetObject().GetOrAdd<Animator>();
}
void UConstructorCompositionElement::SetDependency(InputHandler& inputHandler, Composition& composition) {
    _inputHandler = &inputHandler;
    _composition = &composition;
}

void UConstructorCompositionElement::Init(const ElementData& compositionElementData) {
    CompositionElementData = compositionElementData;
    GetObject().SetActive(true);
    CompositionElementData.IsStatic ? LoadSprite() : LoadAnimator();
    _spriteRenderer->MirrorX = CompositionElementData.IsFlipX;
    _spriteRenderer->SetSortingOrder(CompositionElementData.SortingOrder);
    GetObject().SetPosition(CompositionElementData.Coords);
    _collider->Paths.clear();
    RefreshCollider();
}

/// Loads the picture of a composition's still element. An element whose picture or clip is missing is not seen, but
/// stays in the composition.
void UConstructorCompositionElement::LoadSprite() {
    const Sprite* sprite = DataKeeper::Get().FindStill(CompositionElementData.Name);
    _animator->SetEnabled(false);
    _spriteRenderer->SetSprite(sprite);
    _spriteRenderer->SetEnabled(sprite);
}
void UConstructorCompositionElement::LoadAnimator() {
    const AnimatorController* controller = DataKeeper::Get().AnimationsList->Find(CompositionElementData.Name);
    _spriteRenderer->SetSprite(nullptr);
    _spriteRenderer->SetEnabled(controller);
    _animator->SetEnabled(controller);
    if (!controller) return;
    _animator->SetController(controller);
    _animator->Speed = 1;
    _animator->Play(CompositionElementData.Name);
}

/// Sets the area in which the element reacts to the mouse. For a still picture that is its outline, which the collider
/// takes from the picture; for an animation, all the room that its frames have filled so far: smoke would drift away
/// from under the mouse.
void UConstructorCompositionElement::RefreshCollider() {
    const Sprite* sprite = _spriteRenderer->GetSprite();
    if (CompositionElementData.IsStatic || !sprite) return _collider->Paths.clear();
    const Vec2 mirror(_spriteRenderer->MirrorX ? -1 : 1, 1);
    const Vec2 a = sprite->Bounds.Min * mirror, b = sprite->Bounds.Max * mirror;
    Rect seen{glm::min(a, b), glm::max(a, b)};
    if (_collider->Paths.empty()) _collider->Paths.assign(1, {seen.Min, seen.Min, seen.Min, seen.Min});
    PolygonCollider::Path& box = _collider->Paths[0];
    seen = {glm::min(seen.Min, box[0]), glm::max(seen.Max, box[2])};
    box[0] = seen.Min;
    box[1] = {seen.Min.x, seen.Max.y};
    box[2] = seen.Max;
    box[3] = {seen.Max.x, seen.Min.y};
}
float UConstructorCompositionElement::HalfHeight() const {
    return _collider->Bounds().Size().y / 2;
}

void UConstructorCompositionElement::Release() {
    SetIsActiveElement(false);
    _animator->SetEnabled(false);
    GetObject().SetActive(false);
}

void UConstructorCompositionElement::SetIsActiveElement(bool isActive) {
    _isActiveElement = isActive;
    // While only the whole group of elements can be moved, the arrow shortcuts belong to the group.
    isActive && _collider->IsEnabled() ? _arrows.Subscribe(*_inputHandler, *this) : _arrows.UnSubscribe();
}
void UConstructorCompositionElement::SetIsDraggable(bool isDraggable) {
    _collider->SetEnabled(isDraggable);
    if (!_isActiveElement) return;
    // Selecting the selected element again ends the selection.
    if (isDraggable)
        _arrows.Subscribe(*_inputHandler, *this);
    else
        _composition->Select(CompositionElementData.Name, CompositionElementData.Index);
}

void UConstructorCompositionElement::SetSortingOrder(bool positive, int maxOrder) {
    int& order = CompositionElementData.SortingOrder;
    order = std::clamp(order + (positive ? 1 : -1), 1, std::max(1, maxOrder));
    _spriteRenderer->SetSortingOrder(order);
    _composition->Store(CompositionElementData);
}
void UConstructorCompositionElement::OnChangePosition(Vec2 coords) {
    MoveWithRecord(GetObject(), coords, CompositionElementData.Coords);
    _composition->Store(CompositionElementData);
}
void UConstructorCompositionElement::Flip() {
    CompositionElementData.IsFlipX = _spriteRenderer->MirrorX = !CompositionElementData.IsFlipX;
    _composition->Store(CompositionElementData);
}

void UConstructorCompositionElement::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Drag) return OnChangePosition(event.Delta);
    if (event.Kind == PointerKind::Press && !_isActiveElement)
        _composition->Select(CompositionElementData.Name, CompositionElementData.Index);
    if (event.Kind == PointerKind::Click && event.Button == Key::MouseRight) Flip();
}

}  // namespace UnitsConstructor
