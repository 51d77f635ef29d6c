#include "ui/framework/dialog/title_description_dialog_window.h"

#include "engine/core/log.h"
#include "engine/scene/picking.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/purpose.h"

void TitleDescriptionDialogWindow::InitialInitialize() {
    _cloudPlace = _cloud->AnchoredPosition();
    _shadeAlpha = _shade->Alpha();
}

void TitleDescriptionDialogWindow::Initialize(Params* params) {
    if (!params) {
        Log::Warning("TitleDescriptionDialogWindow has nothing to say without parameters");
        return CleanUp();
    }
    Purpose::Say(GetObject(), params->Title, params->Description);
    _title->SetText(params->Title);
    _description->SetText(params->Description);
    _titleGo->SetActive(!params->Title.empty());
    _descriptionGo->SetActive(!params->Description.empty());
    // Lifts the speech bubble and hides the shade when a building is in the spotlight, since they would cover it in the
    // middle of the screen.
    constexpr float CloudLift = 185;
    _spotlight = params->Spotlight;
    _cloud->SetAnchoredPosition(_cloudPlace + Vec2(0, _spotlight ? CloudLift : 0));
    _shade->SetAlpha(_spotlight ? 0 : _shadeAlpha);
    _dialogPanel->Show();
}

/// Switches the spotlight on a building on only after the tutorial's block of taps, whose end switches the spotlight
/// off.
void TitleDescriptionDialogWindow::OnLateUpdate() {
    if (!_spotlight || UISystem::UiRaycastBlocker().IsActive() || UISystem::TutorialFocus()->IsEnabled()) return;
    UISystem::TutorialFocus()->FocusOnWorldComponent(*_spotlight, true, true);
    GetObject().SetLast();
}

void TitleDescriptionDialogWindow::OnCleanUp() {
    if (std::exchange(_spotlight, nullptr)) UISystem::TutorialFocus()->DisableFocus();
}

void TitleDescriptionDialogWindow::Describe(Fields<TitleDescriptionDialogWindow>& f) {
    using W = TitleDescriptionDialogWindow;
    f.Base<DialogWindow>();
    f("title", &W::_title);
    f("description", &W::_description);
    f("cloud", &W::_cloud);
    f("shade", &W::_shade);
    f("titleGo", &W::_titleGo);
    f("descriptionGo", &W::_descriptionGo);
}
