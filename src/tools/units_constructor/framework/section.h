#pragma once
#include <functional>

#include "tools/units_constructor/framework/panels.h"

namespace UnitsConstructor {

class MenuSection;

/// The visible part of one of the units constructor's sections. One view at a time is active.
class SectionBaseView : public Component {
public:
    void Enter() { GetObject().SetActive(true); }
    virtual void Exit() { GetObject().SetActive(false); }
    bool IsOpen() const { return GetObject().IsActive(); }

    /// Called when the view's exit button is clicked; see `Section::OnExit`.
    std::function<void()> ExitClicked;
    void OnExitClick() {
        if (ExitClicked) ExitClicked();
    }
    static void Describe(Fields<SectionBaseView>& f) {
        f.Base<Component>();
        f.Method("OnExitClick", &SectionBaseView::OnExitClick);
    }
};

/// A section of the units constructor, which the menu opens. Deriving classes say what has to happen on the way in and
/// out, behind the waiting panel. A step that fails shows the error panel.
class Section : public Watched {
public:
    explicit Section(SectionBaseView& view);
    void SetDependency(MenuSection& menuSection, const Panels& panels);

    Routine OnEnter();
    Routine OnExit();
    bool IsOpen() const { return _view && _view->IsOpen(); }

protected:
    /// Runs before the section's view is shown. When it returns false, the section stays closed, and the menu open.
    virtual Task<bool> Open();
    /// Runs when the section's view is shown.
    virtual Routine Fill();
    /// Runs before the section's view is hidden. When it returns false, the section stays open for another try.
    virtual Task<bool> Close();

    UnitsConstructor::Panels _panels;

private:
    Ref<SectionBaseView> _view;
    MenuSection* _menuSection = nullptr;  // lives as long as the tool, like all sections
    bool _isLeaving = false;
};

}  // namespace UnitsConstructor
