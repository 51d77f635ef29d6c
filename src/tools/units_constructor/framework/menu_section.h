#pragma once
#include <vector>

#include "tools/units_constructor/framework/pointed_button.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

class MenuView : public SectionBaseView {
public:
    void SetDependency(MenuSection& section, CursorService* cursorService);
    static void Describe(Fields<MenuView>& f);

private:
    std::vector<Ref<MenuButton>> _buttons;
};

/// The units constructor's menu, which leads to all other sections and out of the tool.
class MenuSection : public Watched {
public:
    struct Sections {
        Section *Assembly = nullptr, *Marking = nullptr, *Security = nullptr, *Serialize = nullptr, *Settings = nullptr;
    };

    explicit MenuSection(MenuView& view) : _view(&view) {}
    void SetDependency(const Sections& sections, CursorService* cursorService, Ref<AwaitingPanel> awaitingPanel);

    void OnEnter() { _view->Enter(); }
    /// Hides the menu when a section takes its place. The menu stays open when the section cannot be opened.
    void Hide() { _view->Exit(); }
    /// Opens a section. Throws `std::out_of_range` for a number that is no section.
    void OpenSection(SectionType type);
    /// Ends the units constructor.
    Routine OnExit();

private:
    Section* SectionOf(SectionType type) const;
    Ref<MenuView> _view;
    Sections _sections;
    Ref<AwaitingPanel> _awaitingUConstructorPanel;
};

}  // namespace UnitsConstructor
