/*
 * Shows a question and runs the given action if the player confirms. Both answers go through
 * `Hide`, and cancelling passes it an empty callback.
 */
#include "services/settings/panels/confirm_dialog.h"

#include <utility>

#include "ui/framework/dialog/simple_dialog_panel.h"

void ConfirmDialog::Initialize(Params params) {
    _confirmAction = std::move(params.ConfirmAction);
    // Forgets the answer of the last opening, without which `Hide` would ignore the new one.
    _isAnswered = false;
    GetObject().SetActive(true);
    _titleText->SetText(params.TitleText);
    _mainText->SetText(params.MainText);
    _cancelText->SetText(params.CancelText);
    _cancelButton->SetActive(params.IsHaveChoosen);
    _dialogPanel->Show();
}

void ConfirmDialog::OnConfirmAction() {
    Hide(_confirmAction);
}

void ConfirmDialog::Hide(std::function<void()> callback) {
    if (std::exchange(_isAnswered, true)) return;  // the first answer counts
    // Holds a `Ref` because the dialog may be destroyed while it hides; the action is then
    // dropped.
    _dialogPanel->Hide([self = Ref<ConfirmDialog>(this), callback = std::move(callback)] {
        if (!self) return;
        // Comes before the callback, so that an action may open the dialog again.
        self->GetObject().SetActive(false);
        if (callback) callback();
    });
}

void ConfirmDialog::Describe(Fields<ConfirmDialog>& f) {
    using D = ConfirmDialog;
    f("titleText", &D::_titleText);
    f("mainText", &D::_mainText);
    f("cancelText", &D::_cancelText);
    f("cancelButton", &D::_cancelButton);
    f("dialogPanel", &D::_dialogPanel);
    f.Method("OnConfirmAction", &D::OnConfirmAction);
    f.Method("OnCancelAction", &D::OnCancelAction);
}
