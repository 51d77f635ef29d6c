#pragma once
#include <functional>

#include "tools/units_constructor/framework/panels.h"

namespace UnitsConstructor {

class MenuSection;

/// What is seen of a section. One view at a time is active.
class SectionBaseView : public Component {
public:
    void Enter() { GetObject().SetActive(true); }
    virtual void Exit() { GetObject().SetActive(false); }
    bool IsOpen() const { return GetObject().IsActive(); }

    /// Of the view's exit button; see `Section::OnExit`.
    std::function<void()> ExitClicked;
    void OnExitClick() {
        if (ExitClicked) ExitClicked();
    }
    static void Describe(Fields<SectionBaseView>& f) {
        f.Base<Component>();
        f.Method("OnExitClick", &SectionBaseView::OnExitClick);
    }
};

/// A section that the menu opens, and that leads back to it. Deriving ones say what has to happen on the way, behind
/// the waiting panel; whoever fails there shows the error panel.
class Section : public Watched {
public:
    explicit Section(SectionBaseView& view);
    void SetDependency(MenuSection& menuSection, const Panels& panels);

    Routine OnEnter();
    Routine OnExit();
    bool IsOpen() const { return _view && _view->IsOpen(); }

protected:
    /// Before the view is seen. When it answers false, the section stays closed, and the menu open.
    virtual Task<bool> Open();
    /// When the view is there.
    virtual Routine Fill();
    /// Before the view goes. When it answers false, the section stays open, so that the developer can try again.
    virtual Task<bool> Close();

    UnitsConstructor::Panels _panels;

private:
    Ref<SectionBaseView> _view;
    MenuSection* _menuSection = nullptr;  // lives as long as the tool, like all sections
    bool _isLeaving = false;
};

}  // namespace UnitsConstructor
