#pragma once
#include <vector>

#include "engine/ui/controls/button.h"
#include "ui/framework/elements/side_button_base.h"
#include "ui/main/navigation/navigation_panel.h"

/// The tab of one section in the hub of gifts and offers.
class SideButton : public SideButtonBase {
public:
    using Params = SidePanelService::Tab;

    SidePanelService::Sections OpenSection() const { return _openSection; }
    /// Fills the tab and fades it in: the further down it stands, the slower.
    void Initialize(const Params& params, int buttonFadeDurationCoefficient);
    /// Makes the tab invisible, ready to fade in again.
    void DefaultReset();
    static void Describe(Fields<SideButton>& f);

private:
    SidePanelService::Sections _openSection = SidePanelService::Sections::Default;
    Sequence _fade;
};

/// The frame of the hub of gifts and offers: its tabs, background and close button. It also changes from one section to
/// another.
class SidePanel : public Component {
public:
    using Sections = SidePanelService::Sections;

    /// Chooses the section to open, and loads its art and the background.
    Routine LoadDependency(Sections wanted);
    void Initialize(int offerId);
    void CleanUp();

    Sections CurrentOpenedSection() const { return _currentOpenedSection; }
    void OnSectionChanged(Sections section, int offerId);
    void RefreshButtons();
    void BackAction();

    void SetForcedEnabled(bool value);
    void SetSmoothEnabled(bool value);
    void SetCleanUpLocked(bool value);

    static void Describe(Fields<SidePanel>& f);

private:
    NavigationPanel* PanelOf(Sections section) const;
    SideButton* ButtonOf(Sections section) const;
    Routine ChangeSection(Sections section, int offerId);
    void CleanUpCurrentPanel();
    /// Moves the tabs and the close button in or out: at 0 the section has the whole window, at 1 they are fully shown.
    void SetPresence(float presence);

    Ref<Image> _imageBackground;
    Ref<CanvasGroup> _canvasGroup;  // holds the tabs
    Ref<RectTransform> _rectTransformPanelContent, _buttonClose;
    Ref<Button> _buttonCleanUp;
    std::vector<Ref<SideButton>> _buttons;
    std::vector<Ref<NavigationPanel>> _panels;
    Sections _sectionToOpen = Sections::Default, _currentOpenedSection = Sections::Default;
    Sequence _glide;
};
