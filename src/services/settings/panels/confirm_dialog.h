#pragma once
#include <functional>
#include <string>

#include "engine/ui/label.h"

class SimpleDialogPanel;

/// A dialog over the settings, in which a character of the game asks the player to confirm a choice.
class ConfirmDialog : public Component {
public:
    struct Params {
        std::function<void()> ConfirmAction;  // runs when the dialog has gone
        std::string TitleText, MainText, CancelText;
        bool IsHaveChoosen = true;  // the question may be cancelled
    };
    void Initialize(Params params);
    static void Describe(Fields<ConfirmDialog>& f);

private:
    void OnConfirmAction();
    void OnCancelAction() { Hide({}); }
    void Hide(std::function<void()> callback);

    Ref<Label> _titleText, _mainText, _cancelText;
    Ref<Object> _cancelButton;
    Ref<SimpleDialogPanel> _dialogPanel;
    std::function<void()> _confirmAction;
    bool _isAnswered = false;
};
