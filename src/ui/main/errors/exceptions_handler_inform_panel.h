/*
 * Shows a notice whose texts and button action arrive together in one struct, and keeps the action
 * until the button calls it.
 */
#pragma once
#include <functional>
#include <string>

#include "engine/ui/label.h"

/// The notice in an error window: a title, a description and one button.
class ExceptionsHandlerInformPanel : public Component {
public:
    struct ParamsByDefault {
        std::string TitleText, DescriptionText, ButtonText;
        std::function<void()> GoToAction;
    };

    void InitializeByDefault(ParamsByDefault params) {
        _title->SetText(params.TitleText);
        _description->SetText(params.DescriptionText);
        _buttonText->SetText(params.ButtonText);
        // Replaces the earlier action even when the new one is empty, so the button cannot run
        // what belonged to a previous notice.
        _goToAction = std::move(params.GoToAction);
    }
    void GoToButtonAction() {
        // Without an action a tap does nothing. The panel does not hide itself afterwards; that is
        // left to the action.
        if (_goToAction) _goToAction();
    }
    void SetActive(bool isActive) { GetObject().SetActive(isActive); }

    static void Describe(Fields<ExceptionsHandlerInformPanel>& f) {
        f("title", &ExceptionsHandlerInformPanel::_title);
        f("description", &ExceptionsHandlerInformPanel::_description);
        f("buttonText", &ExceptionsHandlerInformPanel::_buttonText);
        f.Method("GoToButtonAction", &ExceptionsHandlerInformPanel::GoToButtonAction);
    }

private:
    Ref<Label> _title, _description, _buttonText;
    std::function<void()> _goToAction;
};
