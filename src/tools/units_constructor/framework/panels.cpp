/*
 * Shows errors to the developer and sorts the scene's panels by type. Both ways of reporting an
 * error end in `Tell`, which counts the errors shown. Closing uses that count to notice that a
 * callback has brought up another error.
 */
#include "tools/units_constructor/framework/panels.h"

#include "engine/device/device.h"
#include "tools/units_constructor/assembly/view_mode_panel.h"
#include "tools/units_constructor/framework/tooltip_panel.h"
#include "tools/units_constructor/sections/marking_section.h"

namespace UnitsConstructor {

void ErrorPanel::Describe(Fields<ErrorPanel>& f) {
    f.Base<UConstructorPanelBase>();
    f("header", &ErrorPanel::_textHeader);
    f("description", &ErrorPanel::_textDescription);
    f("close", &ErrorPanel::_button);
    f.Method("OnHideButton", &ErrorPanel::OnHideButton);
    f.Method("CopyBufferButtonAction", &ErrorPanel::CopyBufferButtonAction);
}

void ErrorPanel::SetDependency(AwaitingPanel* awaitingPanel, CursorService* cursorService) {
    _awaitingPanel = awaitingPanel;
    _button->SetDependency(cursorService);
}

// The codes are compared as text, and any other code, the empty one included, gives the general
// message.
std::string ErrorPanel::GenerateMessageByErrorCode(const std::string& code) {
    return code == "22" ? "Unit is Busy" : code == "25" ? "Section is Busy" : "Server exception";
}

// With a message, the code's meaning is the heading; without one, it is the text. Code "25" alone
// gives "error 25" over "Section is Busy". A new error replaces the callback of the one before,
// which is then not called.
void ErrorPanel::Initialize(const std::string& errorCode, const std::optional<std::string>& message,
                            std::function<void()> callback) {
    _callback = std::move(callback);
    if (message)
        Tell(GenerateMessageByErrorCode(errorCode), *message);
    else
        Tell("error " + errorCode, GenerateMessageByErrorCode(errorCode));
}
void ErrorPanel::Tell(const std::string& header, const std::string& description) {
    _textHeader->SetText(header);
    _textDescription->SetText(description);
    ++_count;
    Show();
    // An error ends the waiting, so its panel must not stay up.
    if (_awaitingPanel) _awaitingPanel->Hide();
}

void ErrorPanel::OnHideButton() {
    const int closed = _count;
    // Taken out before the call, so that it runs once and a callback set by a new error during the
    // call is kept. If the count was 3 and the callback shows an error, it is 4 and the panel
    // stays open.
    if (const auto callback = std::exchange(_callback, nullptr)) callback();
    if (closed == _count) Hide();  // otherwise the next error is already shown
}

void ErrorPanel::CopyBufferButtonAction() {
    Device::Get().SetClipboard(_textDescription->Text());
}

void PanelsParent::Describe(Fields<PanelsParent>& f) {
    f.Base<Component>();
    f("panels", &PanelsParent::_panels);
}

namespace {
// Fills the place only if the panel has this type, and tells whether it did. A null panel fits no
// type.
template <class T>
bool Take(Ref<T>& place, UConstructorPanelBase* panel) {
    T* found = dynamic_cast<T*>(panel);
    if (found) place = found;
    return found;
}
}  // namespace

// The chain stops at the first type that fits. Of several panels of one type the last in the list
// is kept, and a type without a panel leaves its reference unset.
Panels PanelsParent::GetPanels() const {
    Panels all;
    for (const auto& panel : _panels)
        Take(all.Awaiting, panel.Get()) || Take(all.Error, panel.Get()) || Take(all.Tooltip, panel.Get()) ||
            Take(all.ViewMode, panel.Get()) || Take(all.AnimationState, panel.Get());
    return all;
}

}  // namespace UnitsConstructor
