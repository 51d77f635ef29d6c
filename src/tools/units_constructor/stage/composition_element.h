#pragma once
#include "engine/ui/pointers.h"
#include "gamedata/presentation/composition_data_model.h"
#include "tools/units_constructor/stage/draggable.h"

class Animator;
class PolygonCollider;
class SpriteRenderer;

namespace UnitsConstructor {

class Composition;

/// One picture of the composition (the group of animations around a building) on the tool's stage. A press selects it,
/// a drag moves it, and a right click mirrors it.
class UConstructorCompositionElement : public Component, public PointerHandler, public IDraggable {
public:
    /// The element's record as it is shown. `Composition` keeps the saved record, and hears of every change.
    ElementData CompositionElementData;

    void SetDependency(InputHandler& inputHandler, Composition& composition);
    void Init(const ElementData& compositionElementData);
    /// Hides the element's object, which can then be used for another element.
    void Release();
    bool IsShown() const { return GetObject().IsActiveSelf(); }
    bool Is(std::string_view elementName, std::int64_t index) const {
        return IsShown() && CompositionElementData.Name == elementName && CompositionElementData.Index == index;
    }

    bool IsActiveElement() const { return _isActiveElement; }
    /// Selects the element, or ends its selection. The arrow shortcuts move the selected element.
    void SetIsActiveElement(bool isActive);
    void SetIsDraggable(bool isDraggable);
    void SetSortingOrder(bool positive, int maxOrder);
    void OnChangePosition(Vec2 coords) override;
    /// Half the height of the element's picture, in the element's own space.
    float HalfHeight() const;

    unsigned PointerKinds() const override {
        return KindBit(PointerKind::Press) | KindBit(PointerKind::Click) | KindBit(PointerKind::Drag);
    }
    /// Leaves drags with the right mouse button to the stage, which moves the camera with them.
    bool TakesButton(PointerKind kind, Key button) const override {
        return kind != PointerKind::Drag || button != Key::MouseRight;
    }
    void OnPointer(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnUpdate() override { RefreshCollider(); }

private:
    void LoadSprite();
    void LoadAnimator();
    void RefreshCollider();
    void Flip();

    SpriteRenderer* _spriteRenderer = nullptr;
    PolygonCollider* _collider = nullptr;
    Animator* _animator = nullptr;
    Ref<InputHandler> _inputHandler;
    Ref<Composition> _composition;
    ArrowKeys _arrows;
    bool _isActiveElement = false;
};

}  // namespace UnitsConstructor
