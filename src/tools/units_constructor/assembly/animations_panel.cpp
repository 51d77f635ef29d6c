/*
 * Lists the animations that have a preview, each with a toggle, and reports ticks to the list of
 * waiting elements. A tick goes from AnimationItem::OnValueChanged to OnTicked, which passes it on
 * through the callback given to Init. The parameters sent along carry a way to untick the row, so
 * the other list can undo a tick, and the change comes back by the same path.
 */
#include "tools/units_constructor/assembly/animations_panel.h"

#include "engine/scene/template.h"
#include "tools/units_constructor/assembly/i_assembly.h"

namespace UnitsConstructor {

void AnimationItem::Describe(Fields<AnimationItem>& f) {
    f.Base<AnimationItemBase>();
    f("toggle", &AnimationItem::_toggle);
    f.Method("OnValueChanged", &AnimationItem::OnValueChanged);
}
void AnimationItem::Init(const UConstructorAnimationData& animation, std::function<void(bool)> onValueChanged) {
    Initialize(animation);
    _onValueChanged = std::move(onValueChanged);
}
void AnimationItem::OnValueChanged() {
    // Blue when ticked, with green at 160 / 255, about 0.63, and red when not.
    _imageState->SetColor(_toggle->IsOn() ? Color(0, 0xa0 / 255.0f, 1) : Color(1, 0, 0));
    if (_onValueChanged) _onValueChanged(_toggle->IsOn());
}

void AnimationsPanel::Describe(Fields<AnimationsPanel>& f) {
    f.Base<Component>();
    f("original", &AnimationsPanel::_originalMainItem);
    f("content", &AnimationsPanel::_contentRectTransform);
    f("search", &AnimationsPanel::_searchInputField);
    f.Method("InputFieldOnValueChanged", &AnimationsPanel::InputFieldOnValueChanged);
}
void AnimationsPanel::SetDependency(IAssembly& assemblySection, CursorService* cursorService,
                                    TooltipPanel* tooltipPanel) {
    _assemblySection = &assemblySection;
    _cursorService = cursorService;
    _tooltipPanel = tooltipPanel;
}

RoutineHandle AnimationsPanel::Init(const std::vector<UConstructorAnimationData>& records,
                                    std::function<void(AnimationGroupItem::Params)> onAnimationSelected) {
    // Stored before any row is made, since OnTicked calls it without a check for null.
    _onAnimationSelected = std::move(onAnimationSelected);
    return _items.Fill(records.size(), [this, &records](std::size_t i) {
        return records[i].PreviewSprite ? MakeItem(records[i]) : nullptr;
    });
}
AnimationItem* AnimationsPanel::MakeItem(const UConstructorAnimationData& record) {
    auto* item = Templates::Get().Create<AnimationItem>(_originalMainItem, _contentRectTransform.Get());
    if (!item) return nullptr;
    item->SetDependency(_cursorService.Get(), _tooltipPanel.Get());
    item->Init(record, [this, item](bool isOn) { OnTicked(*item, isOn); });
    return item;
}

void AnimationsPanel::OnTicked(AnimationItem& item, bool isOn) {
    if (!_assemblySection->HasActiveUnit()) {
        // Takes the tick back when there is no unit to lay the animation over. The untick leads
        // here again with isOn false, and then nothing more happens.
        if (isOn) item.Deselect();
        return;
    }
    AnimationGroupItem::Params params;
    params.IsNew = isOn;
    params.AnimationData = item.AnimationData();
    params.OnClick = [&item] { item.Deselect(); };
    _onAnimationSelected(std::move(params));
}

void AnimationsPanel::InputFieldOnValueChanged() {
    _items.Search(_searchInputField->Text());
}
RoutineHandle AnimationsPanel::ShowAll() {
    _searchInputField->SetText("");
    // Searches here as well, so that the caller gets a handle to wait on.
    return _items.Search("");
}

}  // namespace UnitsConstructor
