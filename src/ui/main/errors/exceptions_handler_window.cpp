/*
 * Chooses the texts for an error window from the exception and runs the windows that show them.
 * The params look up their texts among those that come with the application, and the base window
 * puts them into its labels, fades in and plays a sound. The windows for a lost connection, a
 * failed exchange and a ban build on it by replacing a button's action or extending `Initialize`.
 * Two waits can close a window without the player: one for room on the device, one for the server.
 */
#include "ui/main/errors/exceptions_handler_window.h"

#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/locale/locale_manager.h"
#include "engine/app/application.h"
#include "engine/motion/motion.h"
#include "engine/store/store.h"
#include "foundation/debug/debug_options.h"
#include "foundation/failures/exceptions.h"
#include "server/reachability/internet_reachability_manager.h"
#include "services/support/support_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/errors/offline_mail.h"
#include "ui/main/loading/offline_locales_loading.h"

// ---- texts

struct ExceptionsHandlerWindowParams::TextSet {
    using Field = std::string AdviceByLanguage::*;
    // Texts are named by the member that holds them, so a set can be written down without knowing
    // whether the texts exist. A support button left at null gets an empty label.
    Field Header, Description, SupportButton = nullptr;
};

namespace {
using Advice = AdviceByLanguage;
}  // namespace

ExceptionsHandlerWindowParams::ExceptionsHandlerWindowParams() {
    SetTexts({&Advice::ExceptionWindowHeaderText, &Advice::ExceptionWindowDescriptionText,
              &Advice::ExceptionWindowSupportButtonText});
}

// The default constructor runs first, so the last branch only has to append the exception's
// message to the general description, on a new line and without tags that the label could take for
// formatting.
ExceptionsHandlerWindowParams::ExceptionsHandlerWindowParams(const std::exception& exception)
    : ExceptionsHandlerWindowParams() {
    // Each cast gives null when the type does not fit. The single equals sign in the storage
    // branch stores the result: `IsForSpace` becomes true only for a `StorageException`, and
    // `Initialize` later starts the wait for room because of it.
    const auto* request = dynamic_cast<const WebRequestException*>(&exception);
    if (dynamic_cast<const InternetConnectionExsception*>(&exception))
        SetTexts({&Advice::ExceptionWindowNoInternetHeaderText, &Advice::ExceptionWindowNoInternetDescriptionText,
                  &Advice::ExceptionWindowTryAgainButtonText});
    else if (request && request->ErrorCode == WebRequestException::UserSyncFail)
        SetTexts(
            {&Advice::UserSyncExceptionWindowHeaderText, &Advice::ExceptionWindowUserSyncExceptionDescriptionText});
    else if ((IsForSpace = dynamic_cast<const StorageException*>(&exception)))
        SetTexts({&Advice::ExceptionWindowHeaderText, &Advice::ExceptionWindowNoSpaceDescriptionText,
                  &Advice::ExceptionWindowSupportButtonText});
    else
        DescriptionText += "\n" + Fonts::WithoutTags(exception.what());
}

void ExceptionsHandlerWindowParams::SetTexts(const TextSet& set) {
    const Advice* texts = OfflineLocalesLoading::Texts();
    // Gives an empty string when there are no offline texts or the set has no such field, so the
    // params can be built in either case.
    const auto text = [&](TextSet::Field field) { return texts && field ? texts->*field : std::string(); };
    ButtonText = text(&Advice::ExceptionWindowButtonText);
    SupportButtonText = text(set.SupportButton);
    HeaderText = text(set.Header);
    DescriptionText = text(set.Description);
}

// ---- the window

Routine ExceptionsHandlerWindow::LoadDependency(Ref<Params>) {
    _background->SetSprite(co_await AddressableManager::LoadSprite(&_backgroundReference, AssetKey()));
    _character->SetSprite(co_await AddressableManager::LoadSprite(&_characterReference, AssetKey()));
}

void ExceptionsHandlerWindow::Initialize(Params* params) {
    constexpr float FadeTime = 0.3f;
    // Stands in for null params, so the window still shows the texts for an unknown failure. It
    // has to live as long as the reference below.
    const Params generic;
    const Params& texts = params ? *params : generic;
    _textMeshDescription->SetText(texts.DescriptionText);
    _textMeshButton->SetText(texts.ButtonText);
    _headerText->SetText(texts.HeaderText);
    _supportTextMeshButton->SetText(texts.SupportButtonText);
    // A fade-out from `OnCleanUp` may still be running and would pull against the fade-in.
    Motion::Kill(_canvasGroup->GetObject());
    Motion::Play(FadeTo(_canvasGroup, 1, FadeTime));
    AudioManager::SfxPlayer.Play(DebugOptions::Current().ErrorFx);
    // Stops the wait of an earlier failure. Otherwise a window now showing a different one would
    // close as soon as the device had room.
    _waitForSpace.Stop();
    if (texts.IsForSpace) _waitForSpace = Start(CloseWithSpace());
}

Routine ExceptionsHandlerWindow::CloseWithSpace() {
    co_await Until([] { return Store::Get().Error().empty(); });
    CleanUp();
}

void ExceptionsHandlerWindow::OnCleanUp() {
    constexpr float FadeTime = 0.2f;
    Motion::Kill(_canvasGroup->GetObject());
    Motion::Play(FadeTo(_canvasGroup, 0, FadeTime));
}

void ExceptionsHandlerWindow::QuitButtonAction() {
    Application::Get().Close();
}
void UserSyncExceptionHandlerWindow::QuitButtonAction() {
    Application::Get().Quit();
}

void ExceptionsHandlerWindow::OnCallbackButtonClick() {
    // Support opens at once, without waiting for the check. If the server turns out to be out of
    // reach, that window is closed and the offline mail opens in its place. By then the player may
    // have closed it already, hence the test for null.
    WindowManager::AddUnique<SupportWindow>(WindowPriority::OverOtherWindows);
    InternetReachabilityManager::CheckServerConnection({}, [] {
        if (auto* support = WindowManager::Get<SupportWindow>()) support->CleanUp();
        OfflineMail::Open();
    });
}

void ExceptionsHandlerWindow::Describe(Fields<ExceptionsHandlerWindow>& f) {
    using W = ExceptionsHandlerWindow;
    f.Base<IWindow>();
    f("headerText", &W::_headerText);
    f("description", &W::_textMeshDescription);
    f("buttonText", &W::_textMeshButton);
    f("supportButtonText", &W::_supportTextMeshButton);
    f("canvasGroup", &W::_canvasGroup);
    f("backgroundImage", &W::_background);
    f("character", &W::_character);
    f("backgroundReference", &W::_backgroundReference);
    f("characterReference", &W::_characterReference);
    f.Method("QuitButtonAction", &W::QuitButtonAction);
    f.Method("OnCallbackButtonClick", &W::OnCallbackButtonClick);
}

// ---- the windows of single failures

namespace {
constexpr double SecondsBetweenTries = 5;
}  // namespace

void InternetExceptionsHandlerWindow::Initialize(Params* params) {
    ExceptionsHandlerWindow::Initialize(params);
    TryIn(SecondsBetweenTries);
}
void InternetExceptionsHandlerWindow::TryIn(double seconds) {
    // Ends the running loop first, so there is one at most: a tap on the button cuts the current
    // pause short instead of adding a second loop.
    _routine.Stop();
    _routine = Start(Try(seconds));
}
Routine InternetExceptionsHandlerWindow::Try(double pause) {
    do {
        // The given pause is used once and then replaced by the usual one: `TryIn(0)` waits 0, 5,
        // 5 seconds and so on, while `Initialize` begins with 5. The status is read only after a
        // new verification, so an outdated one cannot close the window.
        co_await RealSeconds(std::exchange(pause, SecondsBetweenTries));
        co_await InternetReachabilityManager::Verification(false, false);
    } while (InternetReachabilityManager::Status() != NetStatus::Online);
    CleanUp();
}

void BanSyncExceptionHandlerWindow::Initialize(Params* params) {
    ExceptionsHandlerWindow::Initialize(params);
    // Set in both directions and from the current status, not from the params, because
    // `Reinitialize` leads here too when the ban changes under an open window.
    _crossButton->GetObject().SetActive(UserManager::BanStatus() == BanStatus::PartBanned);
}
