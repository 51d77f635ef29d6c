#include "tools/units_constructor/framework/tooltip_panel.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/ui/canvases.h"

namespace UnitsConstructor {

void TooltipPanel::Describe(Fields<TooltipPanel>& f) {
    f.Base<UConstructorPanelBase>();
    f("preview", &TooltipPanel::_preview);
    f("title", &TooltipPanel::_titleText);
    f("type", &TooltipPanel::_typeText);
    f("missingIcon", &TooltipPanel::_missingIcon);
}

std::string TooltipPanel::GetTypeName(const UConstructorAnimationData& animation) {
    return animation.State.Static ? "Static" : "Animation";
}

void TooltipPanel::Initialize(const UConstructorAnimationData& animation) {
    _titleText->SetText(animation.Name);
    _typeText->SetText(GetTypeName(animation));
    _preview->SetSprite(animation.PreviewSprite ? animation.PreviewSprite : Atlases::Get().Find(_missingIcon));
    Show();
    OnLateUpdate();
}

/// Places the tooltip right of the mouse on the left half of the screen, and left of the mouse on the right half. The
/// panel's position is its upper left corner.
void TooltipPanel::OnLateUpdate() {
    RectTransform& area = *Get<RectTransform>();
    const Canvases& canvases = Canvases::Get();
    const Vec2 screen = canvases.UnitSize(), mouse = canvases.ToUnits(Input::Get().Pointer()) + screen * 0.5f;
    const float x = mouse.x <= screen.x / 2 ? mouse.x + 40 : mouse.x - (area.Size().x + 20);
    area.SetAnchoredPosition({x, std::max(mouse.y, area.Size().y)});
}

}  // namespace UnitsConstructor
