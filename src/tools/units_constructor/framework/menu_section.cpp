/*
 * Connects the menu's buttons to the sections and to the end of the tool. A click passes its
 * section type through `OpenSection` to `SectionOf`, and the chosen section's `OnEnter` runs as a
 * coroutine. The menu does not hide itself here; that is left to `Hide`.
 */
#include "tools/units_constructor/framework/menu_section.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/app/application.h"
#include "foundation/scene/coroutine_hosts.h"

namespace UnitsConstructor {

void MenuView::Describe(Fields<MenuView>& f) {
    f.Base<SectionBaseView>();
    f("buttons", &MenuView::_buttons);
}

void MenuView::SetDependency(MenuSection& section, CursorService* cursorService) {
    // The callbacks hold a reference to the section, so it must outlive the view's buttons.
    ExitClicked = [&section] { CoroutineManager::StartNewCoroutine(section.OnExit()); };
    for (const auto& button : _buttons)
        if (button) button->SetDependency([&section](SectionType type) { section.OpenSection(type); }, cursorService);
}

void MenuSection::SetDependency(const Sections& sections, CursorService* cursorService,
                                Ref<AwaitingPanel> awaitingPanel) {
    _sections = sections;
    _awaitingUConstructorPanel = std::move(awaitingPanel);
    _view->SetDependency(*this, cursorService);
}

// Has no default case; a number outside the enum falls through to the exception.
Section* MenuSection::SectionOf(SectionType type) const {
    switch (type) {
        case SectionType::Assembly:
            return _sections.Assembly;
        case SectionType::Marking:
            return _sections.Marking;
        case SectionType::Security:
            return _sections.Security;
        case SectionType::Serialize:
            return _sections.Serialize;
        case SectionType::Settings:
            return _sections.Settings;
    }
    throw std::out_of_range(fmt::format("sectionType: there is no section {}", int(type)));
}

// An unknown type throws here, before any coroutine starts. The section's pointer must have been
// set by `SetDependency`, as it is used unchecked.
void MenuSection::OpenSection(SectionType type) {
    CoroutineManager::StartNewCoroutine(SectionOf(type)->OnEnter());
}

Routine MenuSection::OnExit() {
    // Lives until the coroutine ends, so it spans both the pause and the call to close.
    const Waiting waiting(_awaitingUConstructorPanel);
    co_await NextFrame();        // lets the waiting panel appear
    Application::Get().Close();  // warns of unsaved work first
}

}  // namespace UnitsConstructor
