/*
 * Puts a yes-or-no question on the screen and passes the answer to one of two callbacks.
 * `Initialize` fills the labels and keeps the callbacks; `Confirm` and `Cancel` then meet in
 * `Answer`, which closes the window and hands the chosen callback to `CleanUp`.
 */
#include "ui/framework/dialog/confirmation_removing_unit_on_map_window.h"

#include "foundation/lookups/texts.h"

using PointerHelper::LoadLocale;

ConfirmationRemovingUnitOnMapWindowParams::ConfirmationRemovingUnitOnMapWindowParams()
    : Title(LoadLocale("flash:1588775343")),
      Description(LoadLocale("flash:1588775381")),
      ButtonYes(LoadLocale("flash:1495030969205")),
      ButtonNo(LoadLocale("flash:1495031083110")) {}

void ConfirmationRemovingUnitOnMapWindow::Initialize(Params* params) {
    // Stands in when the window is opened without parameters. It must live as long as `question`,
    // which may refer to it.
    const Params usual;
    const Params& question = params ? *params : usual;
    _title->SetText(question.Title);
    _description->SetText(question.Description);
    _buttonYes->SetText(question.ButtonYes);
    _buttonNo->SetText(question.ButtonNo);
    // Copied, because `question` may refer to the local defaults, which are gone when the player
    // answers.
    _onConfirm = question.OnConfirm;
    _onCancel = question.OnCancel;
    _dialogPanel->Show();
}

void ConfirmationRemovingUnitOnMapWindow::Confirm() {
    Answer(_onConfirm);
}
void ConfirmationRemovingUnitOnMapWindow::Cancel() {
    Answer(_onCancel);
}

/// Closes the window with the player's answer. Only the first answer counts.
void ConfirmationRemovingUnitOnMapWindow::Answer(std::function<void()>& action) {
    if (!IsClosing()) CleanUp(std::move(action));
}

void ConfirmationRemovingUnitOnMapWindow::Describe(Fields<ConfirmationRemovingUnitOnMapWindow>& f) {
    using W = ConfirmationRemovingUnitOnMapWindow;
    f.Base<DialogWindow>();
    f("title", &W::_title);
    f("description", &W::_description);
    f("buttonYes", &W::_buttonYes);
    f("buttonNo", &W::_buttonNo);
    f.Method("Confirm", &W::Confirm);
    f.Method("Cancel", &W::Cancel);
}
