#include "ui/framework/dialog/title_description_dialog_window.h"

void TitleDescriptionDialogWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    _title->SetText(params->Title);
    _description->SetText(params->Description);
    _titleGo->SetActive(!params->Title.empty());
    _descriptionGo->SetActive(!params->Description.empty());
    _dialogPanel->Show();
}

void TitleDescriptionDialogWindow::Describe(Fields<TitleDescriptionDialogWindow>& f) {
    using W = TitleDescriptionDialogWindow;
    f.Base<DialogWindow>()("title", &W::_title)("description", &W::_description)("titleGo", &W::_titleGo)(
        "descriptionGo", &W::_descriptionGo);
}
