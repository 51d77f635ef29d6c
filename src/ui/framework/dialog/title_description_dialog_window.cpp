#include "ui/framework/dialog/title_description_dialog_window.h"

#include "engine/core/log.h"

void TitleDescriptionDialogWindow::InitialInitialize() {
    _cloudPlace = _cloud->AnchoredPosition();
    _shadeAlpha = _shade->Alpha();
}

void TitleDescriptionDialogWindow::Initialize(Params* params) {
    if (!params) {
        Log::Warning("TitleDescriptionDialogWindow has nothing to say without parameters");
        return CleanUp();
    }
    _title->SetText(params->Title);
    _description->SetText(params->Description);
    _titleGo->SetActive(!params->Title.empty());
    _descriptionGo->SetActive(!params->Description.empty());
    constexpr float CloudLift = 210;
    _cloud->SetAnchoredPosition(_cloudPlace + Vec2(0, params->IsLeavingMiddleFree ? CloudLift : 0));
    _shade->SetAlpha(params->IsLeavingMiddleFree ? 0 : _shadeAlpha);
    _dialogPanel->Show();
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
