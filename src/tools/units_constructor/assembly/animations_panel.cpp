#include "tools/units_constructor/assembly/animations_panel.h"

#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/framework/list_work.h"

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

Routine AnimationsPanel::Init(const std::vector<UConstructorAnimationData>* records,
                              std::function<void(AnimationGroupItem::Params)> onAnimationSelected) {
    _onAnimationSelected = std::move(onAnimationSelected);
    const std::function<void(std::size_t)> add = [this, records](std::size_t i) {
        if ((*records)[i].PreviewSprite) AddItem((*records)[i]);
    };
    co_await ListWork::ForEach(records->size(), add);
}
void AnimationsPanel::AddItem(const UConstructorAnimationData& record) {
    auto* item = Templates::Get().Create<AnimationItem>(_originalMainItem, _contentRectTransform.Get());
    if (!item) return;
    item->SetDependency(_cursorService.Get(), _tooltipPanel.Get());
    item->Init(record, [this, item](bool isOn) { OnTicked(*item, isOn); });
    _items.emplace_back(item);
}

void AnimationsPanel::OnTicked(AnimationItem& item, bool isOn) {
    if (!_assemblySection->HasActiveUnit()) {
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
    StartFilter();
}
void AnimationsPanel::StartFilter() {
    _filtering.Stop();
    _filtering = Start(SetFilter(std::make_shared<const Pattern>(Pattern::Typed(_searchInputField->Text()))));
}
Routine AnimationsPanel::ShowAll() {
    _searchInputField->SetText("");
    StartFilter();
    co_await _filtering;
}
Routine AnimationsPanel::SetFilter(std::shared_ptr<const Pattern> search) {
    const std::function<void(std::size_t)> show = [this, search](std::size_t i) {
        _items[i]->GetObject().SetActive(bool(search->Search(_items[i]->AnimationData()->Name)));
    };
    co_await ListWork::ForEach(_items.size(), show);
}

}  // namespace UnitsConstructor
