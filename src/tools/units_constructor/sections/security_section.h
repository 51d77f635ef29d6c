#pragma once
#include "engine/ui/controls/input_field.h"
#include "gamedata/presentation/units_constructor_records.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

/// What devices have reserved on the units constructor's server, so that no other device can change it.
struct ResponseBusyStateModel {
    std::vector<int> unit;  // sids
    bool compositionManagement = false, markedAnimations = false;
    static void Describe(auto& f) {
        using R = ResponseBusyStateModel;
        f("Unit", &R::unit, IgnoreNull);
        f("CompositionManagement", &R::compositionManagement);
        f("MarkedAnimations", &R::markedAnimations);
    }
};
struct ResponseLiberate {
    bool complete = false;
    std::vector<int> liberated;
    std::string data;  // why nothing was freed
    static void Describe(auto& f) {
        f("complete", &ResponseLiberate::complete);
        f("liberated", &ResponseLiberate::liberated, IgnoreNull);
        f("data", &ResponseLiberate::data, IgnoreNull);
    }
};

enum class LiberateType { CompositionManagement, MarkedAnimations, Unit };
inline auto Names(LiberateType) {
    using enum LiberateType;
    return EnumNames<LiberateType>{
        {"CompositionManagement", CompositionManagement}, {"MarkedAnimations", MarkedAnimations}, {"Unit", Unit}};
}
struct LiberateParams {
    std::string Password;
    LiberateType Type{};
    int SecurityId = 0;  // the unit's sid
};

/// A row with a unit that some device has reserved on the server.
class SecuritySearchElement : public Component {
public:
    void Initialize(const ViewUnitData& unit, std::function<void()> onSelect);
    const ViewUnitData& UnitData() const { return *_unitData; }
    void OnSelected() { Show(true); }
    void OnDeselected() { Show(false); }
    void ButtonAction() { _onSelect(); }
    bool IsActiveSelf() const { return GetObject().IsActiveSelf(); }
    static void Describe(Fields<SecuritySearchElement>& f);

private:
    void Show(bool isSelected);
    Ref<Label> _textMesh;
    Ref<Image> _imageLine;
    const ViewUnitData* _unitData = nullptr;  // stays with its owner
    std::function<void()> _onSelect;
};

class SecurityView : public SectionBaseView {
public:
    void Initialize(const ResponseBusyStateModel& busy, std::function<void(LiberateParams)> liberate);
    void AddSearchElement(const ViewUnitData& unit);
    void AssignmentMessage(const ResponseLiberate& answer);
    /// Hides the view and empties it: nothing that was typed stays.
    void Exit() override;

    void OnEndEdit();
    void LiberateUnitButtonAction() { RequestLiberate(LiberateType::Unit); }
    void LiberateMarkedAnimationsButtonAction() { RequestLiberate(LiberateType::MarkedAnimations); }
    void LiberateManagementCompositionButtonAction() { RequestLiberate(LiberateType::CompositionManagement); }
    static void Describe(Fields<SecurityView>& f);

private:
    void OnSelectUnit(SecuritySearchElement* row);
    void RequestLiberate(LiberateType type);

    std::string _originalElement, _missingIcon;
    Ref<Object> _scrollView;
    Ref<InputField> _inputFieldPassword, _inputFieldSearch;
    Ref<Image> _imageRepresentation;
    Ref<Button> _buttonLiberateUnit, _buttonLiberateManagementComposition, _buttonLiberateMarkingAnimations;
    Ref<Label> _textMeshMessage;
    std::vector<Ref<SecuritySearchElement>> _rows;
    Ref<SecuritySearchElement> _currentUnit;
    std::function<void(LiberateParams)> _liberateAction;
};

/// The section that shows what devices have reserved on the server, and frees it for developers who know the
/// administrator's password: a device may be lost, or its owner on holiday.
class SecuritySection : public Section {
public:
    explicit SecuritySection(SecurityView& view) : Section(view), _view(&view) {}

protected:
    Task<bool> Open() override;
    Routine Fill() override;

private:
    void ShowAllBusy();
    void InitSearchElement(int securityId);
    Routine Liberate(LiberateParams params);

    Ref<SecurityView> _view;
    ResponseBusyStateModel _busyElements;
};

}  // namespace UnitsConstructor
