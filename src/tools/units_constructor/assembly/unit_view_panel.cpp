#include "tools/units_constructor/assembly/unit_view_panel.h"

#include <algorithm>

#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/assembly/i_assembly.h"
#include "tools/units_constructor/framework/list_work.h"

namespace UnitsConstructor {

constexpr float FaintAlpha = 128 / 255.0f;

// ---- one row

void UnitViewItem::Describe(Fields<UnitViewItem>& f) {
    f.Base<Component>();
    f("title", &UnitViewItem::_titleText);
    f("id", &UnitViewItem::_idText);
    f("image", &UnitViewItem::_image);
    f("missingIcon", &UnitViewItem::_missingIcon);
}
void UnitViewItem::SetDependency(CursorService* cursorService, std::function<void()> selectAction) {
    _cursorService = cursorService;
    _selectAction = std::move(selectAction);
}
void UnitViewItem::Initialize(const ViewUnitData& unit) {
    _unitData = &unit;
    _titleText->SetText(unit.Title);
    _idText->SetText(std::to_string(unit.Sid));
    _image->SetSprite(unit.PreviewSprite ? unit.PreviewSprite : Atlases::Get().Find(_missingIcon));
    _image->SetAlpha(FaintAlpha);
}
void UnitViewItem::OnPointer(const PointerEvent& event) {
    if (event.Kind != PointerKind::Click) _image->SetAlpha(event.Kind == PointerKind::Enter ? 1 : FaintAlpha);
    _cursorService->SetCursorState(event.Kind == PointerKind::Enter ? CursorType::Hover : CursorType::Default);
    if (event.Kind == PointerKind::Click) _selectAction();
}

// ---- the list

void UnitViewPanel::Describe(Fields<UnitViewPanel>& f) {
    f.Base<Component>();
    f("original", &UnitViewPanel::_originalMainItem);
    f("content", &UnitViewPanel::_contentRectTransform);
    f("section", &UnitViewPanel::_sectionDropdown);
    f("type", &UnitViewPanel::_typeDropdown);
    f("search", &UnitViewPanel::_searchInputField);
    f.Method("InputFieldOnValueChanged", &UnitViewPanel::InputFieldOnValueChanged);
}
void UnitViewPanel::SetDependency(IAssembly& assemblySection, CursorService* cursorService) {
    _assemblySection = &assemblySection;
    _cursorService = cursorService;
}

Routine UnitViewPanel::Initialize(InitParams params) {
    _sections = std::move(params.Sections);
    _typeDropdown->Init(params.TypeDropDownOptions, [this] { StartFilter(nullptr); });
    const auto changeSection = [this] {
        FilterTypes();
        StartFilter(nullptr);
    };
    _sectionDropdown->Init(params.SectionDropDownOptions, changeSection);
    FilterTypes();
    co_await EndOfFrame();
    const std::function<void(std::size_t)> add = [this, units = params.Items](std::size_t i) { AddItem(*units[i]); };
    co_await ListWork::ForEach(params.Items.size(), add);
}

void UnitViewPanel::AddItem(const ViewUnitData& unit) {
    auto* item = Templates::Get().Create<UnitViewItem>(_originalMainItem, _contentRectTransform.Get());
    if (!item) return;
    item->SetDependency(_cursorService.Get(), [this, sid = unit.Sid] {
        CoroutineManager::StartNewCoroutine(_assemblySection->LoadUnit(sid));
    });
    item->Initialize(unit);
    item->GetObject().SetActive(IsWanted(*item));
    _items.emplace_back(item);
}

void UnitViewPanel::FilterTypes() {
    static const std::vector<std::string> none;
    const auto section = std::ranges::find_if(
        _sections, [this](const auto& one) { return int(one.Key) == _sectionDropdown->ActiveKey; });
    _typeDropdown->FilterOptions(section == _sections.end() ? none : section->Types, _typeDropdown->ActiveKey);
}
bool UnitViewPanel::CheckFilterBySectionAndType(const UnitViewItem& item) const {
    return _sectionDropdown->ActiveKey == item.UnitData().StoreSectionId &&
           _typeDropdown->ActiveKey == item.UnitData().TypeName;
}
bool UnitViewPanel::CheckFilterByRegex(const UnitViewItem& item) const {
    return bool(_search->Search(std::to_string(item.UnitData().Sid) + " " + item.UnitData().Title));
}

void UnitViewPanel::InputFieldOnValueChanged() {
    if (!_isClearing) StartFilter(std::make_shared<const Pattern>(Pattern::Typed(_searchInputField->Text())));
}
void UnitViewPanel::ClearSearchField() {
    _isClearing = true;
    _searchInputField->SetText("");
    _isClearing = false;
}

/// A later wish takes the place of one that is still being worked on.
void UnitViewPanel::StartFilter(Search search) {
    _filtering.Stop();
    _filtering = Start(SetFilter(std::move(search)));
}
Routine UnitViewPanel::ShowAll() {
    ClearSearchField();
    StartFilter(std::make_shared<const Pattern>(Pattern::Typed("")));
    co_await _filtering;
}

/// A search looks at all units, and a choice of the drop-downs ends the search.
Routine UnitViewPanel::SetFilter(Search search) {
    _search = std::move(search);
    if (!_search) ClearSearchField();
    const std::function<void(std::size_t)> show = [this](std::size_t i) {
        _items[i]->GetObject().SetActive(IsWanted(*_items[i]));
    };
    co_await ListWork::ForEach(_items.size(), show);
}

}  // namespace UnitsConstructor
