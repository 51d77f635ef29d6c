/*
 * Leads the player's letter through four views: the form, the sending, and then success or
 * failure. `SendReport` checks the fields and starts a coroutine, which gathers the report and
 * hands it to `ReportService`. The answer returns through `OnBugReportComplete`. `ShowView` alone
 * decides which parts are visible, and `_view` remembers the current one so that it can be drawn
 * again in another language. Closing the window raises `_opening`, which makes answers to earlier
 * letters void.
 */
#include "services/support/support_window.h"

#include "economy/locale/locale_manager.h"
#include "engine/core/text/strings.h"
#include "engine/ui/controls/dropdown.h"
#include "foundation/logging/debug_logger.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/texts/advice_data_model.h"
#include "server/identity/authentification_manager.h"
#include "services/support/report_service.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/elements/input_field_indicator.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

namespace {
/// Returns the texts of the support form in the player's language, or the built-in English ones: support must stay
/// within reach.
const AdviceByLanguage& SupportTexts() {
    // Static, because the function returns a reference that must outlive the call.
    static const AdviceByLanguage builtIn;
    const auto* model = PointerHelper::LoadModel<AdviceDataModel>();
    const AdviceByLanguage* texts = model ? model->GetItem()->In(LocaleManager::CurrentLanguage()) : nullptr;
    return texts ? *texts : builtIn;
}
}  // namespace

Routine SupportWindow::LoadDependency(Ref<Params>) {
    return WindowPicture::LoadAll(&_art, AssetKey());
}

void SupportWindow::InitialInitialize() {
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] { InitTexts(); });
}

void SupportWindow::Initialize(Params*) {
    // Set before `InitTexts`, which ends by showing `_view`. Otherwise a reopened window would
    // show the result of the last letter.
    _view = View::Form;
    InitTexts();
    _dropdown->SetValue(0);
}

void SupportWindow::OnCleanUp() {
    if (WindowManager::IsWindowOpen<LoadingV2Window>()) WindowManager::Get<LoadingV2Window>()->EnableSupportButton();
    // Makes a late answer harmless. A letter sent while this was 0 brings back 0, finds 1 after
    // the closing and is ignored, even if the window is open again.
    ++_opening;
    // Stops a report that still waits for the end of the frame. One already handed to
    // `ReportService` goes on, and only its answer is ignored.
    _sendingCoroutine.Stop();
    if (!ActiveInHierarchy()) return;  // closed before it could open: nothing was typed
    _emailText->Field().SetText({});
    _descriptionText->Field().SetText({});
}

// ---- what it shows

void SupportWindow::InitTexts() {
    using PointerHelper::LoadLocale;
    const AdviceByLanguage& texts = SupportTexts();
    _dropdown->SetOptions(
        {LoadLocale("flash:1585839696"), LoadLocale("flash:1585839752"), LoadLocale("flash:1585839816")});
    _titleText->SetText(texts.SupportWindowTitle);
    _emailText->Field().SetPlaceholder("e-mail");
    _descriptionText->Field().SetPlaceholder(texts.SupportWindowDescriptionText);
    // The text has "{0}" where the number belongs: with a least length of 10, "{0}" becomes "10".
    _descriptionTextStatus->SetText(
        Replace(texts.SupportWindowDescriptionTextStatus, "{0}", std::to_string(_descriptionText->MinLength())));
    _buttonText->SetText(texts.SupportWindowButtonText);
    _tryAgainText->SetText(texts.ExceptionWindowTryAgainButtonText);
    // Shows the same view again, since its status texts depend on the language too.
    ShowView(_view);
}

void SupportWindow::ShowView(View view) {
    _view = view;
    const bool isSending = view == View::Sending, isSent = view == View::Sent;
    _enterFormPanel->SetActive(view == View::Form);
    // Only the form lets the button be pressed, so a second letter can't be started while one is
    // on its way.
    _reportButton->SetInteractable(view == View::Form);
    _sendProgressPanel->SetActive(view != View::Form);
    _tryAgain->SetActive(view == View::Failed);
    _paperPlane->SetActive(isSending);
    _rotateByDegree->GetObject().SetActive(isSending);
    _sendingResult->SetColor(isSending ? Color() : isSent ? _sendingResultTrue : _sendingResultFalse);
    _sendingResultIcon->GetObject().SetActive(!isSending);
    // While sending, this picks the failure icon, but the line above has hidden it.
    _sendingResultIcon->SetSprite(isSent ? _sendingResultIconTrue : _sendingResultIconFalse);

    const AdviceByLanguage& texts = SupportTexts();
    const auto tell = [this](const std::string& title, const std::string& description) {
        _sendingStatusTitleText->SetText(title);
        _sendingStatusDescriptionText->SetText(description);
    };
    // The form also falls into the last branch. Its texts aren't seen, because the panel for the
    // progress is hidden then.
    if (isSending)
        tell(texts.SupportWindowStatusProcess, texts.SupportWindowDescryprionProcess);
    else if (isSent)
        tell(texts.SupportWindowStatusSuccess, texts.SupportWindowDescryprionSuccess);
    else
        tell(texts.SupportWindowStatusFail, texts.SupportWindowDescryprionFail);
}

// ---- sending

void SupportWindow::SendReport() {
    // Both fields are checked before returning, so that the player sees all the mistakes at once.
    if (!_emailText->IsValid()) _emailText->ShakeCross();
    if (!_descriptionText->IsValid()) _descriptionText->ShakeCross();
    if (!_emailText->IsValid() || !_descriptionText->IsValid()) return;

    ShowView(View::Sending);
    _rotateByDegree->Play();
    Log::Info("Start sending report message");
    // Needs the field and a debug build together, so a release build sends the letter even with
    // the field set.
    if (_isNeedDebugSending && DebugLogger::IsDebugBuildNow()) return OnBugReportComplete(_debugSendingResult);
    _sendingCoroutine.Stop();
    _sendingCoroutine = Start(SendReportCoroutine(_emailText->TypedText(), _descriptionText->TypedText()));
}

// Takes the texts by value: the coroutine goes on after `SendReport` has returned, when references
// to its temporaries would be invalid.
Routine SupportWindow::SendReportCoroutine(std::string email, std::string description) {
    // `TakeScreenshot` draws a frame of its own and must therefore wait until the current one is
    // finished.
    co_await EndOfFrame();
    BugReport report;
    report.Email = email;
    // `BugReport` has no fields for the player's id and the subject, so both go in front of the
    // description. The subject is the dropdown's caption and thus in the player's language.
    report.UserDescription = AuthentificationManager::ServerId() + " |\n\n Message subject: " + _dropdown->Caption() +
                             " |\n\n Description: " + description;
    report.ConsoleLog = ReportService::ConsoleLog();
    report.SystemInformation = ReportService::SystemInformation();
    report.ScreenshotData = ReportService::TakeScreenshot();
    // The answer may come when the window is gone or has been closed and reopened. The reference
    // covers the first case, and the number of the opening the second.
    const auto onComplete = [self = Ref<SupportWindow>(this), opening = _opening](bool isSucceed, const std::string&) {
        if (self && self->_opening == opening) self->OnBugReportComplete(isSucceed);
    };
    ReportService::Send(report, onComplete, [](float progress) { Log::Info("Send message progress: {}", progress); });
}

// Reached from the server's answer and directly from the debug branch of `SendReport`. After a
// failure the typed texts remain, since only `OnCleanUp` clears them, so trying again needs no new
// typing.
void SupportWindow::OnBugReportComplete(bool isSucceed) {
    _rotateByDegree->Stop();
    ShowView(isSucceed ? View::Sent : View::Failed);
}

// Ties names to the fields and methods. `_view`, `_sendingCoroutine` and `_opening` are left out
// because they are state of the running window.
void SupportWindow::Describe(Fields<SupportWindow>& f) {
    using W = SupportWindow;
    f.Base<IWindow>();
    f("art", &W::_art);
    f("dropdown", &W::_dropdown);
    f("emailText", &W::_emailText);
    f("descriptionText", &W::_descriptionText);
    f("titleText", &W::_titleText);
    f("descriptionTextStatus", &W::_descriptionTextStatus);
    f("buttonText", &W::_buttonText);
    f("reportButton", &W::_reportButton);
    f("enterFormPanel", &W::_enterFormPanel);
    f("sendProgressPanel", &W::_sendProgressPanel);
    f("tryAgain", &W::_tryAgain);
    f("tryAgainText", &W::_tryAgainText);
    f("sendingStatusTitleText", &W::_sendingStatusTitleText);
    f("sendingStatusDescriptionText", &W::_sendingStatusDescriptionText);
    f("paperPlane", &W::_paperPlane);
    f("rotateByDegree", &W::_rotateByDegree);
    f("sendingResult", &W::_sendingResult);
    f("sendingResultTrue", &W::_sendingResultTrue);
    f("sendingResultFalse", &W::_sendingResultFalse);
    f("sendingResultIcon", &W::_sendingResultIcon);
    f("sendingResultIconTrue", &W::_sendingResultIconTrue);
    f("sendingResultIconFalse", &W::_sendingResultIconFalse);
    f("isNeedDebugSending", &W::_isNeedDebugSending);
    f("debugSendingResult", &W::_debugSendingResult);
    // The class itself calls neither of these two private methods. They are offered under these
    // names, so a changed name must also change wherever it is used.
    f.Method("SendReport", &W::SendReport);
    f.Method("OnTryAgain", &W::OnTryAgain);
}
