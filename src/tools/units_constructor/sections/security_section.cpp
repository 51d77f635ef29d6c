/*
 * Lists what devices have reserved on the tool's server and frees it on request with a password.
 * Opening the section fetches the busy state, and filling it builds one row for each reserved unit
 * that the local data knows. A click on a row selects its unit, and a button passes the wish
 * through a callback to the section, which asks the server. A refusal changes only the message.
 * Success empties the view, takes what was freed out of the fetched state and builds the view
 * again from that, without fetching a new state.
 */
#include "tools/units_constructor/sections/security_section.h"

#include <charconv>

#include "engine/core/text/pattern.h"
#include "engine/core/text/strings.h"
#include "engine/scene/template.h"
#include "foundation/scene/coroutine_hosts.h"
#include "tools/units_constructor/core/data_keeper.h"
#include "tools/units_constructor/core/tool_server.h"

namespace UnitsConstructor {

// ---- one unit

void SecuritySearchElement::Describe(Fields<SecuritySearchElement>& f) {
    f.Base<Component>();
    f("label", &SecuritySearchElement::_textMesh);
    f("line", &SecuritySearchElement::_imageLine);
    f.Method("ButtonAction", &SecuritySearchElement::ButtonAction);
}
void SecuritySearchElement::Initialize(const ViewUnitData& unit, std::function<void()> onSelect) {
    // Only the address is kept, so the unit's data must outlive the row.
    _unitData = &unit;
    _onSelect = std::move(onSelect);
    _textMesh->SetText(unit.Title);
    Show(false);
}
void SecuritySearchElement::Show(bool isSelected) {
    constexpr float DarkGray = 48 / 255.0f;
    _textMesh->SetColor(isSelected ? Color(1, 1, 0) : Color(1, 1, 1, 128 / 255.0f));
    _imageLine->SetColor(isSelected ? Color(1, 1, 1) : Color(DarkGray, DarkGray, DarkGray));
}

// ---- the view

void SecurityView::Describe(Fields<SecurityView>& f) {
    f.Base<SectionBaseView>();
    f("original", &SecurityView::_originalElement);
    f("content", &SecurityView::_scrollView);
    f("password", &SecurityView::_inputFieldPassword);
    f("search", &SecurityView::_inputFieldSearch);
    f("preview", &SecurityView::_imageRepresentation);
    f("missingIcon", &SecurityView::_missingIcon);
    f("unit", &SecurityView::_buttonLiberateUnit);
    f("compositions", &SecurityView::_buttonLiberateManagementComposition);
    f("marks", &SecurityView::_buttonLiberateMarkingAnimations);
    f("message", &SecurityView::_textMeshMessage);
    f.Method("OnEndEdit", &SecurityView::OnEndEdit);
    f.Method("LiberateUnitButtonAction", &SecurityView::LiberateUnitButtonAction);
    f.Method("LiberateMarkedAnimationsButtonAction", &SecurityView::LiberateMarkedAnimationsButtonAction);
    f.Method("LiberateManagementCompositionButtonAction", &SecurityView::LiberateManagementCompositionButtonAction);
}

void SecurityView::Initialize(const ResponseBusyStateModel& busy, std::function<void(LiberateParams)> liberate) {
    _liberateAction = std::move(liberate);
    const bool isUnitBusy = !busy.unit.empty();
    _buttonLiberateManagementComposition->GetObject().SetActive(busy.compositionManagement);
    _buttonLiberateMarkingAnimations->GetObject().SetActive(busy.markedAnimations);
    // Shown as soon as some unit is reserved, but the call to OnSelectUnit below leaves it
    // disabled until a row is clicked.
    _buttonLiberateUnit->GetObject().SetActive(isUnitBusy);
    const bool isBusy = isUnitBusy || busy.compositionManagement || busy.markedAnimations;
    _inputFieldPassword->GetObject().SetActive(isBusy);
    if (!isBusy) _textMeshMessage->SetText("No busy sections");
    OnSelectUnit(nullptr);
}

void SecurityView::AddSearchElement(const ViewUnitData& unit) {
    auto* row = Templates::Get().Create<SecuritySearchElement>(_originalElement, _scrollView.Get());
    if (!row) return;
    // The callback is stored in the very row it points to, so it does not outlast that row.
    row->Initialize(unit, [this, row] { OnSelectUnit(row); });
    _rows.emplace_back(row);
}

/// Selects a row. Null, or the selected row, ends the selection.
void SecurityView::OnSelectUnit(SecuritySearchElement* row) {
    SecuritySearchElement* before = _currentUnit.Get();
    if (before) before->OnDeselected();
    _currentUnit = row == before ? nullptr : row;
    if (_currentUnit) _currentUnit->OnSelected();
    // A unit is freed by its sid, which comes from the selected row, so the button follows the
    // selection.
    _buttonLiberateUnit->SetInteractable(bool(_currentUnit));
    const Sprite* preview = _currentUnit ? _currentUnit->UnitData().PreviewSprite : nullptr;
    _imageRepresentation->SetSprite(preview ? preview : Atlases::Get().Find(_missingIcon));
}

/// Shows the units that are searched for. Each word of the search filters all rows anew, so only the last word counts.
void SecurityView::OnEndEdit() {
    const std::string search = _inputFieldSearch->Text();
    const auto words = Split(search, " ");
    if (search.empty())
        for (const auto& row : _rows) row->GetObject().SetActive(true);
    for (const auto& word : words) {
        // Spaces at the ends or in a row may give empty words. A search of spaces alone therefore
        // leaves the rows as they are.
        if (word.empty()) continue;
        int number = 0;
        const char* end = word.data() + word.size();
        const auto [rest, error] = std::from_chars(word.data(), end, number);
        // The whole word must be a number that fits an int: "12a" stops at the letter, and too
        // many digits give an error, so both are sought as typed text. "007" becomes 7 and the
        // pattern "7 .+", which fits the "sid title" text built below.
        const bool isNumber = rest == end && error == std::errc();
        const Pattern pattern = isNumber ? Pattern(std::to_string(number) + " .+") : Pattern::Typed(word);
        for (const auto& row : _rows) {
            const ViewUnitData& unit = row->UnitData();
            const bool isFound(pattern.Search(fmt::format("{} {}", unit.Sid, unit.Title)));
            row->GetObject().SetActive(isFound);
            // Passing the selected row again ends the selection, so a unit whose row has just been
            // hidden cannot be freed by mistake.
            if (!isFound && row == _currentUnit) OnSelectUnit(row.Get());
        }
    }
}

void SecurityView::RequestLiberate(LiberateType type) {
    const bool isUnit = type == LiberateType::Unit;
    // Without a selected row there is no sid to send. The other two types need none and send 0.
    if (isUnit && !_currentUnit) return;
    _liberateAction({_inputFieldPassword->Text(), type, isUnit ? _currentUnit->UnitData().Sid : 0});
}

/// Shows the server's words as they are, in red, when it has refused to free what another device has reserved.
void SecurityView::AssignmentMessage(const ResponseLiberate& answer) {
    if (answer.complete) return;
    _textMeshMessage->SetText(answer.data);
    _textMeshMessage->SetColor(Color(1, 0.35f, 0.3f));
}

void SecurityView::Exit() {
    _textMeshMessage->SetText("");
    // AssignmentMessage may have left the label red, and Initialize sets only its text, so the
    // colour has to be reset here.
    _textMeshMessage->SetColor(Color(1, 1, 1));
    _inputFieldSearch->SetText("");
    _inputFieldPassword->SetText("");
    // Must come before the rows are destroyed, because it still calls the selected row to take its
    // highlight away.
    OnSelectUnit(nullptr);
    for (const auto& row : _rows) row->GetObject().Destroy();
    _rows.clear();
    SectionBaseView::Exit();
}

// ---- the section

Task<bool> SecuritySection::Open() {
    // Without a readable answer the section does not open, and the state fetched earlier stays as
    // it was.
    auto busy = co_await ToolServer::Read<ResponseBusyStateModel>(_panels.Error, "admin", "getBusy", "");
    if (busy) _busyElements = std::move(*busy);
    co_return busy.has_value();
}
Routine SecuritySection::Fill() {
    ShowAllBusy();
    // Nothing here waits; this statement is what makes the function a coroutine.
    co_return;
}

void SecuritySection::ShowAllBusy() {
    // Rows are appended to those already there, so the view must be empty by now. Liberate calls
    // Exit first for this reason.
    for (const int id : _busyElements.unit) InitSearchElement(id);
    _view->Initialize(_busyElements, [this](LiberateParams params) {
        CoroutineManager::StartNewCoroutine(Liberate(std::move(params)));
    });
    _view->Enter();
}
void SecuritySection::InitSearchElement(int securityId) {
    // A reserved sid that the local data lacks is logged and gets no row, so it cannot be selected
    // here.
    if (const ViewUnitData* unit = DataKeeper::Get().FindUnit(securityId)) return _view->AddSearchElement(*unit);
    Log::Info("A converted data isn't contains the unit which has <color=red>{}</color> identifier.", securityId);
}

// Takes the parameters by value, since the callback that starts the coroutine returns while the
// answer is still awaited.
Routine SecuritySection::Liberate(LiberateParams params) {
    const Waiting waiting(_panels.Awaiting);
    const LiberationWish wish{params.Password, std::string(NameOf(params.Type)), std::to_string(params.SecurityId)};
    const auto answer = co_await ToolServer::Read<ResponseLiberate>(_panels.Error, "admin", "liberate", ToJson(wish),
                                                                    ToolServer::Log::NoData);
    // The developer may have left the section during the wait, and then the view must not be
    // filled again.
    if (!answer || !IsOpen()) co_return;
    _view->AssignmentMessage(*answer);
    // After a refusal the selection and the typed password stay, so that the developer can correct
    // the password and try again.
    if (!answer->complete) co_return;
    _view->Exit();
    switch (params.Type) {
        case LiberateType::Unit:
            // Goes by the sids that the server reports, not by the one requested: with 3, 7 and 9
            // reserved and 7 reported, 3 and 9 remain. An empty report removes nothing.
            std::erase_if(_busyElements.unit, [&](int id) { return std::ranges::count(answer->liberated, id) > 0; });
            break;
        case LiberateType::MarkedAnimations:
            _busyElements.markedAnimations = false;
            break;
        case LiberateType::CompositionManagement:
            _busyElements.compositionManagement = false;
            break;
    }
    ShowAllBusy();
}

}  // namespace UnitsConstructor
