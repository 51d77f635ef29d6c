#pragma once
#include <functional>
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/dialog/dialog_window.h"

struct ConfirmationRemovingUnitOnMapWindowParams : IWindowParams {
    /// Fills in the usual question, and the usual words on the "yes" and "no" buttons.
    ConfirmationRemovingUnitOnMapWindowParams();
    std::string Title, Description, ButtonYes, ButtonNo;
    std::function<void()> OnConfirm, OnCancel;  // called with the answer; may be empty
};

/// Asks whether the building that the player is moving is to be pulled down for good.
class ConfirmationRemovingUnitOnMapWindow : public DialogWindow<ConfirmationRemovingUnitOnMapWindowParams> {
public:
    void Confirm();
    void Cancel();

    static void Describe(Fields<ConfirmationRemovingUnitOnMapWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    void Answer(std::function<void()>& action);

    Ref<Label> _title, _description, _buttonYes, _buttonNo;
    std::function<void()> _onConfirm, _onCancel;
};
