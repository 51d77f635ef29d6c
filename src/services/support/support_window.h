#pragma once
#include <string>
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class Button;
class Dropdown;
class InputFieldIndicator;
class Label;
class RotateByDegree;

/// The form in which the player writes to support. Its texts come with the application, so it also opens over the
/// loading screen and error windows.
class SupportWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<SupportWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override { return "SupportWindow"; }

private:
    enum class View { Form, Sending, Sent, Failed };

    void InitTexts();
    void ShowView(View view);
    void SendReport();
    Routine SendReportCoroutine(std::string email, std::string description);
    void OnBugReportComplete(bool isSucceed);
    void OnTryAgain() { ShowView(View::Form); }

    std::vector<WindowPicture> _art;
    Ref<Dropdown> _dropdown;
    Ref<InputFieldIndicator> _emailText, _descriptionText;
    Ref<Label> _titleText, _descriptionTextStatus, _buttonText, _tryAgainText;
    Ref<Label> _sendingStatusTitleText, _sendingStatusDescriptionText;
    Ref<Button> _reportButton;
    Ref<Object> _enterFormPanel, _sendProgressPanel, _tryAgain, _paperPlane;
    Ref<RotateByDegree> _rotateByDegree;
    Ref<Image> _sendingResult, _sendingResultIcon;
    Color _sendingResultTrue, _sendingResultFalse;
    std::string _sendingResultIconTrue, _sendingResultIconFalse;
    /// For trying the form: with `_isNeedDebugSending` nothing is sent, and `_debugSendingResult` is the result.
    bool _isNeedDebugSending = false, _debugSendingResult = false;

    View _view = View::Form;
    RoutineHandle _sendingCoroutine;
    int _opening = 0;  // counts openings, to tell a late result of an earlier letter from this one's
};
