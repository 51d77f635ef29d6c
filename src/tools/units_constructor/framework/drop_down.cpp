/*
 * Implements the parts of a drop-down that do not depend on the type of its keys. Options are made
 * from a template, each with its own click action, and the list is measured anew whenever it
 * opens. The derived template hides the chosen option by making it inactive, and opening relies on
 * that.
 */
#include "tools/units_constructor/framework/drop_down.h"

#include <algorithm>
#include <stdexcept>

#include "engine/ui/layout.h"

namespace UnitsConstructor {

void DropDownElement::Describe(Fields<DropDownElement>& f) {
    f.Base<Component>();
    f("title", &DropDownElement::_title);
    f.Method("OnButtonDown", &DropDownElement::OnButtonDown);
}
void DropDownElement::Init(const std::string& title, std::function<void()> onButtonAction) {
    _title->SetText(title);
    _onButtonAction = std::move(onButtonAction);
}

void DropDownBase::Describe(Fields<DropDownBase>& f) {
    f.Base<Component>();
    f("chosen", &DropDownBase::_activeElementText);
    f("original", &DropDownBase::_originalMainItem);
    f("content", &DropDownBase::_contentRectTransform);
    f("list", &DropDownBase::_list);
    f("window", &DropDownBase::_window);
    f("mostHeight", &DropDownBase::_mostHeight);
    f.Method("OnButtonDown", &DropDownBase::OnButtonDown);
}

void DropDownBase::SetOpen(bool isOpen) {
    // When the chosen option is the only one, the list has nothing to show and stays closed.
    const auto& options = _contentRectTransform->Children();
    // Inactive options are the chosen one and those filtered out, so a request to open becomes
    // false if no others remain.
    isOpen &= std::ranges::any_of(options, [](const auto& option) { return option->IsActiveSelf(); });
    _list->SetActive(isOpen);
    if (!isOpen) return;
    RectTransform& area = *_contentRectTransform->Get<RectTransform>();
    // The options may have changed since the last layout, so the height is brought up to date
    // before it is read.
    area.Rebuild();
    // What the window needs besides the masked area. With a window of 300 and a mask of 280 the
    // frame is 20: options of 100 then give 120, while options of 500 would give 520 and are cut
    // to a `_mostHeight` of 420.
    const float frame = _window->Size().y - _window->GetObject().GetBelow<RectMask>()->Area().Size().y;
    _window->SetHeight(std::min(area.Size().y + frame, _mostHeight));
}

DropDownElement& DropDownBase::AddElement(const std::string& title, std::function<void()> onButtonAction) {
    // The new option becomes a child of the content object, whose children `SetOpen` looks
    // through.
    auto* element = Templates::Get().Create<DropDownElement>(_originalMainItem, _contentRectTransform.Get());
    if (!element) throw std::runtime_error("no option can be made of the template " + _originalMainItem);
    element->Init(title, std::move(onButtonAction));
    return *element;
}

}  // namespace UnitsConstructor
