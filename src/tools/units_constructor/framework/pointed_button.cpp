/*
 * Animates a button as the mouse enters and leaves it, and switches the cursor to match. Both
 * directions go through one helper, which ends the running motions before it starts new ones. A
 * menu button also returns to its resting look when clicked, and then hands its section to the
 * callback.
 */
#include "tools/units_constructor/framework/pointed_button.h"

#include "engine/motion/motion.h"

namespace UnitsConstructor {

void PointedButton::Describe(Fields<PointedButton>& f) {
    f.Base<Component>();
    f("text", &PointedButton::_buttonText);
}
void MenuButton::Describe(Fields<MenuButton>& f) {
    f.Base<PointedButton>();
    f("section", &MenuButton::_sectionType);
    f.Method("OnClick", &MenuButton::OnClick);
}

void PointedButton::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Leave) return Rest();
    Animate(0.95f, 0.3f, 1.05f, 1);
    if (_cursorService) _cursorService->SetCursorState(CursorType::Hover);
}
void PointedButton::Rest() {
    Animate(1, 0.2f, 1, 0);
    if (_cursorService) _cursorService->SetCursorState(CursorType::Default);
}

void PointedButton::Animate(float ownScale, float ownSeconds, float textScale, float textAlpha) {
    // When the mouse enters and leaves quickly, the motion towards 0.95 may still be running as
    // the one back to 1 starts.
    Motion::Kill(GetObject());
    Motion::Play(ScaleTo(this, ownScale, ownSeconds));
    if (!_buttonText) return;
    Motion::Kill(_buttonText->GetObject());
    Motion::Play(ScaleTo(_buttonText, textScale, 0.3f));
    Motion::Play(Change<&Graphic::Alpha, &Graphic::SetAlpha>(_buttonText, textAlpha, 0.2f));
}

void MenuButton::SetDependency(std::function<void(SectionType)> openSection, CursorService* cursorService) {
    PointedButton::SetDependency(cursorService);
    _openSection = std::move(openSection);
}
void MenuButton::OnClick() {
    // Resets scale, text and cursor before the section opens, without relying on a later Leave
    // event.
    Rest();
    if (_openSection) _openSection(_sectionType);
}

}  // namespace UnitsConstructor
