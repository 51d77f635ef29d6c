/*
 * Ties a list item to the tooltip and the mouse pointer: entering shows both for the item's
 * animation, and leaving undoes both. The tooltip panel and the cursor service are optional, and
 * each is checked before use.
 */
#include "tools/units_constructor/framework/animation_item_base.h"

namespace UnitsConstructor {

void AnimationItemBase::Describe(Fields<AnimationItemBase>& f) {
    f.Base<Component>();
    f("preview", &AnimationItemBase::_imagePreview);
    f("state", &AnimationItemBase::_imageState);
}

void AnimationItemBase::SetDependency(CursorService* cursorService, TooltipPanel* tooltipPanel) {
    _cursorService = cursorService;
    _tooltipPanel = tooltipPanel;
}
void AnimationItemBase::Initialize(const UConstructorAnimationData& animation) {
    // Only the address is kept, and the tooltip reads the record anew each time the mouse enters.
    _animationData = &animation;
    if (animation.PreviewSprite) _imagePreview->SetSprite(animation.PreviewSprite);
}

void AnimationItemBase::OnPointer(const PointerEvent& event) {
    // Just Enter and Leave are asked for in `PointerKinds`, so whatever passes this line is Enter.
    if (event.Kind == PointerKind::Leave) return HideTooltip();
    if (_animationData && _tooltipPanel) _tooltipPanel->Initialize(*_animationData);
    if (_cursorService) _cursorService->SetCursorState(CursorType::Hover);
}
void AnimationItemBase::HideTooltip() {
    if (_tooltipPanel) _tooltipPanel->Hide();
    if (_cursorService) _cursorService->SetCursorState(CursorType::Default);
}

}  // namespace UnitsConstructor
