#pragma once
#include "engine/ui/controls/input_field.h"
#include "gamedata/presentation/units_constructor_records.h"
#include "tools/units_constructor/framework/cursor_service.h"
#include "tools/units_constructor/framework/drop_down.h"
#include "tools/units_constructor/framework/filtered_rows.h"

namespace UnitsConstructor {

class IAssembly;

/// A row with a unit that can be put on the stage, where its animations are edited.
class UnitViewItem : public Component, public PointerHandler {
public:
    void SetDependency(CursorService* cursorService, std::function<void()> selectAction);
    /// Shows a unit in the row, which the record `unit` must outlive.
    void Initialize(const ViewUnitData& unit);
    const ViewUnitData& UnitData() const { return *_unitData; }
    std::string SearchedText() const { return std::to_string(_unitData->Sid) + " " + _unitData->Title; }

    unsigned PointerKinds() const override {
        return KindBit(PointerKind::Enter) | KindBit(PointerKind::Leave) | KindBit(PointerKind::Click);
    }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<UnitViewItem>& f);

private:
    Ref<Label> _titleText, _idText;
    Ref<Image> _image;
    std::string _missingIcon;
    const ViewUnitData* _unitData = nullptr;
    std::function<void()> _selectAction;
    Ref<CursorService> _cursorService;
};

/// Lists units to put on the stage: those of one type in one section of the shop, or those that a search finds.
class UnitViewPanel : public Component {
public:
    struct InitParams {
        std::vector<const ViewUnitData*> Items;
        std::vector<SectionNamesData> Sections;
        OrderedMap<int, std::string> SectionDropDownOptions;
        OrderedMap<std::string, std::string> TypeDropDownOptions;
    };
    void SetDependency(IAssembly& assemblySection, CursorService* cursorService);
    RoutineHandle Initialize(InitParams params);
    /// Ends a search, and shows every unit again.
    RoutineHandle ShowAll();
    void InputFieldOnValueChanged();
    static void Describe(Fields<UnitViewPanel>& f);

private:
    void FilterTypes();
    void ShowChosen();
    void ClearSearchField();
    UnitViewItem* MakeItem(const ViewUnitData& unit);
    bool CheckFilterBySectionAndType(const UnitViewItem& item) const;

    std::string _originalMainItem;
    Ref<Object> _contentRectTransform;
    Ref<DropDownInt> _sectionDropdown;
    Ref<DropDownString> _typeDropdown;
    Ref<InputField> _searchInputField;
    FilteredRows<UnitViewItem> _items;
    std::vector<SectionNamesData> _sections;
    bool _isClearing = false;
    IAssembly* _assemblySection = nullptr;
    Ref<CursorService> _cursorService;
};

}  // namespace UnitsConstructor
