/*
 * Fills a list with one row for each unit and narrows it by two dropdowns or by a search.
 * `SetDependency` has to come before `Initialize`, since `MakeItem` hands the cursor service and
 * the assembly's load call on to the rows. A new section first narrows the types and then filters
 * the rows, while a new type only filters them. Filter and search replace each other: choosing in
 * a dropdown empties the search field, and typing ignores the dropdowns. A click on a row starts a
 * coroutine that loads its unit by `Sid`.
 */
#include "tools/units_constructor/assembly/unit_view_panel.h"

#include <algorithm>

#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/assembly/i_assembly.h"

namespace UnitsConstructor {

// About half opaque: 128 / 255 is roughly 0.5. Rows rest at this alpha, and the one under the
// pointer goes to 1.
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
    // A unit without a preview gets the sprite that the row's `missingIcon` field names.
    _image->SetSprite(unit.PreviewSprite ? unit.PreviewSprite : Atlases::Get().Find(_missingIcon));
    _image->SetAlpha(FaintAlpha);
}
void UnitViewItem::OnPointer(const PointerEvent& event) {
    // A click leaves the alpha alone, since the pointer is still over the row; only entering and
    // leaving change it.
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

RoutineHandle UnitViewPanel::Initialize(InitParams params) {
    _sections = std::move(params.Sections);
    // The callback only runs `ShowChosen`: a new type changes nothing in the options of either
    // dropdown.
    _typeDropdown->Init(params.TypeDropDownOptions, [this] { ShowChosen(); });
    const auto changeSection = [this] {
        // The types come first, because the filter then reads the active type, which has to belong
        // to the new section.
        FilterTypes();
        ShowChosen();
    };
    _sectionDropdown->Init(params.SectionDropDownOptions, changeSection);
    FilterTypes();
    ShowChosen();
    // Read before the call, because the lambda's capture moves the vector away, and C++ doesn't
    // fix the order in which arguments are evaluated.
    const std::size_t count = params.Items.size();
    // The lambda owns the vector of pointers, so it can still be read after this method has
    // returned; the records themselves belong to the caller.
    return _items.Fill(count, [this, units = std::move(params.Items)](std::size_t i) { return MakeItem(*units[i]); });
}

UnitViewItem* UnitViewPanel::MakeItem(const ViewUnitData& unit) {
    auto* item = Templates::Get().Create<UnitViewItem>(_originalMainItem, _contentRectTransform.Get());
    if (!item) return nullptr;
    // Copies the `Sid` rather than holding the record, and reads `_assemblySection` only at the
    // click.
    item->SetDependency(_cursorService.Get(), [this, sid = unit.Sid] {
        CoroutineManager::StartNewCoroutine(_assemblySection->LoadUnit(sid));
    });
    item->Initialize(unit);
    return item;
}

void UnitViewPanel::FilterTypes() {
    static const std::vector<std::string> none;
    const auto section = std::ranges::find_if(
        _sections, [this](const auto& one) { return int(one.Key) == _sectionDropdown->ActiveKey; });
    // A section that isn't in `_sections` leaves the type dropdown with an empty list of options.
    // The type chosen so far is passed along.
    _typeDropdown->FilterOptions(section == _sections.end() ? none : section->Types, _typeDropdown->ActiveKey);
}
bool UnitViewPanel::CheckFilterBySectionAndType(const UnitViewItem& item) const {
    return _sectionDropdown->ActiveKey == item.UnitData().StoreSectionId &&
           _typeDropdown->ActiveKey == item.UnitData().TypeName;
}

void UnitViewPanel::InputFieldOnValueChanged() {
    // Text that `ClearSearchField` sets is not a search by the user. Without this check, emptying
    // the field would start a search for "", which brings back every unit.
    if (!_isClearing) _items.Search(_searchInputField->Text());
}
void UnitViewPanel::ClearSearchField() {
    _isClearing = true;
    _searchInputField->SetText("");
    _isClearing = false;
}

/// Shows the units of the chosen section and type, and ends a search, which looks at all units.
void UnitViewPanel::ShowChosen() {
    ClearSearchField();
    _items.Filter([this](const UnitViewItem& item) { return CheckFilterBySectionAndType(item); });
}
RoutineHandle UnitViewPanel::ShowAll() {
    // The flag keeps the emptied field from starting a search, so the next line starts it directly
    // and gives the caller its handle.
    ClearSearchField();
    return _items.Search("");
}

}  // namespace UnitsConstructor
