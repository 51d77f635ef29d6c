#pragma once
#include "engine/ui/pointers.h"
#include "tools/units_constructor/framework/cursor_service.h"
#include "tools/units_constructor/framework/tooltip_panel.h"

namespace UnitsConstructor {

/// An animation in a list: its preview, and its tooltip while the mouse is on it.
class AnimationItemBase : public Component, public PointerHandler {
public:
    void SetDependency(CursorService* cursorService, TooltipPanel* tooltipPanel);
    /// Shows an animation in the list, which its record must outlive.
    virtual void Initialize(const UConstructorAnimationData& animation);
    const UConstructorAnimationData* AnimationData() const { return _animationData; }
    const std::string& SearchedText() const { return _animationData->Name; }

    unsigned PointerKinds() const override { return KindBit(PointerKind::Enter) | KindBit(PointerKind::Leave); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<AnimationItemBase>& f);

protected:
    void HideTooltip();

    Ref<Image> _imagePreview, _imageState;
    const UConstructorAnimationData* _animationData = nullptr;
    Ref<TooltipPanel> _tooltipPanel;
    Ref<CursorService> _cursorService;
};

}  // namespace UnitsConstructor
