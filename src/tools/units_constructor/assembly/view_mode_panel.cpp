/*
 * Scrolls a column of switches under a fixed mark and flips the one at the mark. The position of
 * `_content` is the only record of which row is active: the index is worked out from it, changed
 * by one and written back as a position. A flipped row recolours its text and reports its mode and
 * new state through the callback from `SetDependency`.
 */
#include "tools/units_constructor/assembly/view_mode_panel.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/motion.h"

namespace UnitsConstructor {

using Keys = ShortcutService::Shortcuts;

void ViewModeItem::Describe(Fields<ViewModeItem>& f) {
    f.Base<Component>();
    f("toggle", &ViewModeItem::_toggle);
    f("mode", &ViewModeItem::_mode);
    f("text", &ViewModeItem::_text);
    f.Method("OnValueChanged", &ViewModeItem::OnValueChanged);
}
void ViewModeItem::OnValueChanged() {
    const Color color = _toggle->IsOn() ? Color(1, 1, 0) : Color(1, 1, 1);
    // Ends a colour change that still runs, so that two quick flips don't leave two motions
    // setting the same colour.
    Motion::Kill(_text->GetObject());
    Motion::Play(Change<&Graphic::Color, &Graphic::SetColor>(_text, color, 0.1f));
    if (_callback) _callback(_mode, _toggle->IsOn());
}

void ViewModePanel::Describe(Fields<ViewModePanel>& f) {
    f.Base<UConstructorPanelBase>();
    f("content", &ViewModePanel::_content);
    f("items", &ViewModePanel::_toggles);
}
void ViewModePanel::SetDependency(InputHandler& inputHandler, const ViewModeItem::Callback& callback) {
    _inputHandler = &inputHandler;
    for (const auto& item : _toggles) item->Init(callback);
}

void ViewModePanel::Subscribe() {
    _inputHandler->Subscribe(Keys::ViewModePanelUp, [this] { OnUpEvent(); });
    _inputHandler->Subscribe(Keys::ViewModePanelDown, [this] { OnDownEvent(); });
    _inputHandler->Subscribe(Keys::ViewModePanelSelect, [this] { OnSelectEvent(); });
}
void ViewModePanel::UnSubscribe() {
    for (const char* name : {Keys::ViewModePanelSelect, Keys::ViewModePanelDown, Keys::ViewModePanelUp})
        _inputHandler->UnSubscribe(name);
}

int ViewModePanel::ActiveElementIndex() const {
    // Rounds to the nearest row, so a list that stands between two rows still has one: y = 170
    // gives 170 / 80 = 2.125, which is row 2.
    return int(std::nearbyint(_content->AnchoredPosition().y / ElementHeight));
}
void ViewModePanel::SetActiveElementIndex(int index) {
    // The inner `max` keeps the upper bound at 0 for an empty list, since `clamp` needs bounds in
    // order. With five rows, index 5 becomes 4 and y becomes 320, so the list stops at its ends.
    const int inList = std::clamp(index, 0, std::max(0, int(_toggles.size()) - 1));
    _content->SetAnchoredPosition({0, float(inList) * ElementHeight});
}
void ViewModePanel::OnSelectEvent() {
    // A negative index turns into a huge unsigned number, so the one comparison below rejects both
    // ends and an empty list.
    const std::size_t index = std::size_t(ActiveElementIndex());
    if (index < _toggles.size()) _toggles[index]->ChangeState();
}
void ViewModePanel::ReloadMode(ViewModesService::Mode mode) {
    // Flips the first row with this mode whatever its state, so a caller who wants it off has to
    // check that it is on.
    for (const auto& item : _toggles)
        if (item->Mode() == mode) return item->ChangeState();
}

}  // namespace UnitsConstructor
