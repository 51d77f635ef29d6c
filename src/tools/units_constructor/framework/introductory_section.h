#pragma once
#include "engine/ui/controls/progress_bar.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

class MenuSection;
class SectionsParent;

class IntroductoryView : public SectionBaseView {
public:
    void ShowProgress(float fillAmount, const std::string& text);
    void FinishLoading();
    static void Describe(Fields<IntroductoryView>& f);

protected:
    void OnCreate() override;

private:
    Ref<Label> _progressText, _nameAndVersionText;
    Ref<ProgressBar> _fillImage;
    Ref<Button> _onGameLoadedButton;
};

/// Loads everything that the units constructor needs, and then lets the developer in. An error tells what could not be
/// loaded; closing the error tries again.
class IntroductorySection : public Watched {
public:
    explicit IntroductorySection(IntroductoryView& view);
    void SetDependency(SectionsParent& sectionsParent, MenuSection& menuSection);
    void Init();

private:
    Routine OnEnter();
    Routine LoadBundles();
    Routine LoadServerData();
    void OnExit();

    Ref<IntroductoryView> _view;
    SectionsParent* _sectionsParent = nullptr;
    MenuSection* _menuSection = nullptr;
};

}  // namespace UnitsConstructor
