/*
 * Runs the loading screen from its first picture to its fade-out. StartAsync prepares the pictures
 * in a coroutine that ends by activating the window, while Initialize subscribes to the loading
 * events that move the bar and the texts until the finish event calls CleanUp. Two routines run
 * beside them: one changes the tips, the other offers the support button after a stall, which it
 * measures from the step time that both progress handlers write. StopListening ends all of this
 * together.
 */
#include "ui/main/loading/loading_v2_window.h"

#include "content/content_manager.h"
#include "economy/audio/audio_manager.h"
#include "engine/core/clock.h"
#include "engine/device/device.h"
#include "engine/motion/motion.h"
#include "engine/render/components/scene_cover.h"
#include "engine/render/pictures/page_reader.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "foundation/text/string_extension.h"
#include "interaction/interaction_system.h"
#include "server/connection/server_connection.h"
#include "server/identity/authentification_manager.h"
#include "services/support/support_window.h"
#include "social/social_data_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/profile_element_kind.h"
#include "ui/social/profile_look.h"

// ---- the picture

void LoadingV2Window::StartAsync(WorldName loadWorld, GameState state) {
    // Kept in a field because Initialize does not receive the state, yet chooses between the
    // host's name and the tips by it.
    _isVisit = state == GameState::LoadFriendWorld;
    SceneNavigator::StartCoroutine(Prepare(loadWorld, state));
}

Routine LoadingV2Window::Prepare(WorldName loadWorld, GameState state) {
    while (IsClosing()) co_await NextFrame();  // the end of the closing releases the last load's picture
    // The default picture is loaded for every kind of load; only a journey to a new world replaces
    // it below.
    const Sprite* picture = co_await AddressableManager::LoadSprite(&_defaultBackgroundReference, AssetKey());
    // The object's name serves as the sprite's name, so renaming one of these objects changes the
    // picture it asks for.
    for (const auto& image : _scenery) image->SetSprite(image->GetObject().Name);
    if (state == GameState::TransitToNewWorld)
        picture = co_await AddressableManager::LoadSprite(GetBackgroundNameForWorld(loadWorld), AssetKey());
    _background->SetSprite(picture);
    _simpleGo->SetActive(state != GameState::LoadFriendWorld);
    if (state == GameState::LoadFriendWorld) ShowAvatarOfHost();
    _portraitGo->SetActive(state == GameState::LoadFriendWorld);
    // Brings the loading screen to the front, except at the game's start: there is nothing to cover, and other windows
    // may lie over the loading screen already.
    if (state != GameState::LoadingFromStart) co_await ComeLastWithPictures();
    // The last fade-out left the group at zero, so without this the screen would be active but
    // invisible.
    _group->SetAlpha(1);
    // Stays on until UncoverTheWorld switches it off.
    Get<SceneCover>()->SetEnabled(true);
    SetActive(true);
}

/// Brings the loading screen to the front once its pictures are loaded. Without them, the player would see the city
/// behind it being taken down.
Routine LoadingV2Window::ComeLastWithPictures() {
    std::vector<int> pages;
    // Images without a sprite have no page to wait for and are passed over.
    for (const Image* image : GetObject().AllBelow<Image>(true))
        if (image->Sprite()) pages.push_back(image->Sprite()->Page->PageNumber());
    // Holds its own copy of the page numbers, so the wait covers the sprites set at this moment
    // and not those that are set later.
    const auto areThere = [pages] { return PageReader::AreThere(pages); };
    co_await Until(areThere);
    GetObject().SetLast();
}

void LoadingV2Window::ShowAvatarOfHost() {
    const PlayerProfile host = SocialDataManager::VisitFriend()->NextHost();
    _avatar->SetSprite(ProfileElementKind::Of(ProfileElement::Avatar).SpriteFor(host.View));
    ProfileLook::ShowNetworkPictureOfHost(*_avatar);
}

std::string LoadingV2Window::GetBackgroundNameForWorld(WorldName world) {
    return "worldBg_" + std::string(NameOf(world));
}

// ---- as a window

void LoadingV2Window::Initialize(IWindowParams*) {
    AudioManager::WindowOpenWithMainThemeOff(*this);
    StopListening();  // a load that failed has not told its end, so the window still listens
    LoadingManager::OnIncrementProgress().Subscribe(this, [this](LoadingStage& stage) { IncrementProgress(stage); });
    LoadingManager::OnIncrementSubProgress().Subscribe(this,
                                                       [this](LoadingStage& stage) { IncrementSubProgress(stage); });
    LoadingManager::OnFinishLoading().Subscribe(this, [this] { CleanUp(); });
    ServerConnection::OnServerConnected().Subscribe(this, [this] { UpdateInfoText(); });
    UpdateInfoText();
    _progressSlider->GetObject().SetActive(true);
    _tickerText->GetObject().SetActive(true);
    // Hidden again for each load, since a stall in the last one may have left it showing.
    _supportButton->GetObject().SetActive(false);
    _stallRoutine = Start(OfferSupportWhenStalled());
    TextStyle style = _tickerText->Style();
    style.IsRich = !_isVisit;  // a player's name is shown as it is written
    _tickerText->SetStyle(style);
    // On a visit the host's name stands in the ticker instead of the changing tips; a download
    // stage may still write its sizes over it.
    if (_isVisit)
        _tickerText->SetText(SocialDataManager::VisitFriend()->NextHost().Common.Name + " " +
                             PointerHelper::LoadLocale("flash:1593089414"));
    else
        _answerRoutine = Start(ShowAnswers());
}

// Undoes what Initialize starts. It runs at clean-up and also at the beginning of Initialize, so
// it must work when nothing is running yet, and it keeps a repeated Initialize from leaving two
// tip routines behind.
void LoadingV2Window::StopListening() {
    _answerRoutine.Stop();
    _stallRoutine.Stop();
    LoadingManager::OnIncrementProgress().Unsubscribe(this);
    LoadingManager::OnIncrementSubProgress().Unsubscribe(this);
    LoadingManager::OnFinishLoading().Unsubscribe(this);
    ServerConnection::OnServerConnected().Unsubscribe(this);
}

void LoadingV2Window::OnCleanUp() {
    StopListening();
    // The next load must count its downloading stages from one again; after three stages it would
    // otherwise go on with 4/3.
    _currentDownloadingStageNumber = 0;
    _isShowDownloadProgress = false;
}

void LoadingV2Window::HideAnimation(std::function<void()> done) {
    SceneNavigator::StartCoroutine(UncoverTheWorld(std::move(done)));
}

// Keeps the world covered until the interaction system has its pictures, then fades the screen
// out. The coroutine itself ends as soon as the fade has begun; done is called later, when the
// fade is complete.
Routine LoadingV2Window::UncoverTheWorld(std::function<void()> done) {
    co_await Until(InteractionSystem::HasPictures);
    Get<SceneCover>()->SetEnabled(false);
    constexpr float FadeTime = 0.3f;
    Motion::Play(FadeTo(_group, 0, FadeTime)).OnComplete([this, done = std::move(done)] {
        // Reset only now that the group is transparent, so the player does not see the bar jump
        // back to zero.
        _progressSlider->SetProgressState(0);
        _progressLabel->SetText("0%");
        done();
    });
}

// What is hidden here comes back with the next load: Initialize shows the bar and the ticker, and
// Prepare shows the third object unless the load is a visit.
void LoadingV2Window::HideProgress() {
    _progressSlider->GetObject().SetActive(false);
    _tickerText->GetObject().SetActive(false);
    _simpleGo->SetActive(false);
}

// ---- how far the load is

void LoadingV2Window::IncrementProgress(const LoadingStage& stage) {
    // Every step of progress, large or small, puts off the support button by another full period
    // of patience.
    _lastStepTime = Clock::Get().RealTime();
    if (stage.IsShowDownloadProgress) ++_currentDownloadingStageNumber;
}

// Takes the stage by a changeable reference because it corrects an amount of zero in the stage
// itself.
void LoadingV2Window::IncrementSubProgress(LoadingStage& stage) {
    _lastStepTime = Clock::Get().RealTime();
    using StringExtension::SizeSuffix;
    // Zero of zero would give a part that is not a number, which cannot be turned into a
    // percentage.
    if (stage.AmountOfSubStages == 0) stage.AmountOfSubStages = 1;
    const std::string name = OfflineLocalesLoading::GetLocalizedStageName(stage.LoadingSourceId);
    // On the first load the flag is left alone and no sizes are written, so after a clean-up the
    // tips go on and the stage's name stands beside the percentage.
    if (!ContentManager::IsFirstLoad()) {
        _isShowDownloadProgress = stage.IsShowDownloadProgress;
        if (_isShowDownloadProgress)
            _tickerText->SetText(fmt::format("{} {}/{} ({} - {}/{})", OfflineLocalesLoading::Download(),
                                             _currentDownloadingStageNumber, TotalDownloadingStageCount, name,
                                             SizeSuffix(stage.CurrentAmountOfSubStages, 1),
                                             SizeSuffix(stage.AmountOfSubStages, 1)));
    }
    // Both numbers become floats first, since whole-number division would give 0 until the stage
    // is complete. With 3 of 8 the part is 0.375, and the label cuts 37.5 down to 37%.
    const float part = float(stage.CurrentAmountOfSubStages) / float(stage.AmountOfSubStages);
    _progressSlider->SetProgressState(part);
    _progressLabel->SetText(fmt::format("{}{}%", _isShowDownloadProgress ? "" : name + " ", int(part * 100)));
}

// Never ends by itself; StopListening stops it. While download sizes fill the ticker it writes
// nothing but keeps its two-second beat, so a tip returns within two seconds after the download
// display ends.
Routine LoadingV2Window::ShowAnswers() {
    constexpr double ReadingTime = 2;
    while (true) {
        if (!_isShowDownloadProgress) _tickerText->SetText(_locales.GetAnswer());
        co_await Seconds(ReadingTime);
    }
}

// ---- the player's id, for letters to support

void LoadingV2Window::UpdateInfoText() {
    // Runs at the start and again when the server connects, so that an id which has become known
    // or changed by then replaces the old text.
    std::string text = "User Id: [" + AuthentificationManager::ServerId() + "]";
    if (DebugLogger::IsDebugBuildNow()) text += "\nVersion: " + Device::Get().AppVersion();
    _infoText->SetText(text);
}

void LoadingV2Window::OnCopyToBuffer() {
    ToastMessage::Copy(AuthentificationManager::ServerId());
}

// Offers the button once and ends, so progress that comes later does not hide it. A step at second
// 10 moves the moment from second 15 to second 25.
Routine LoadingV2Window::OfferSupportWhenStalled() {
    constexpr double Patience = 15;  // seconds without progress
    // Without this the time of the last load's final step would count, and the button could appear
    // at once.
    _lastStepTime = Clock::Get().RealTime();
    while (Clock::Get().RealTime() < _lastStepTime + Patience) co_await NextFrame();
    EnableSupportButton();
}

void LoadingV2Window::EnableSupportButton() {
    _supportButtonText->SetText(OfflineLocalesLoading::SupportButton());
    // A click has switched the button off, so showing it alone would not make it usable again.
    _supportButton->SetInteractable(true);
    _supportButton->GetObject().SetActive(true);
}

void LoadingV2Window::OnSupportButtonClick() {
    // Stays off until EnableSupportButton is called, so that repeated taps do not ask for more
    // windows.
    _supportButton->SetInteractable(false);
    WindowManager::AddUniqueWithBlock<SupportWindow>(WindowPriority::OverOtherWindows);
}

void LoadingV2Window::ShowFAQs() {
    WindowManager::AddUnique<SupportWindow>(WindowPriority::OverOtherWindows);
}

void LoadingV2Window::Describe(Fields<LoadingV2Window>& f) {
    using W = LoadingV2Window;
    f.Base<IWindow>();
    f("progressLabel", &W::_progressLabel);
    f("tickerText", &W::_tickerText);
    f("infoText", &W::_infoText);
    f("supportButton", &W::_supportButton);
    f("supportButtonText", &W::_supportButtonText);
    f("progressSlider", &W::_progressSlider);
    f("simpleGo", &W::_simpleGo);
    f("portraitGo", &W::_portraitGo);
    f("avatar", &W::_avatar);
    f("group", &W::_group);
    f("background", &W::_background);
    f("scenery", &W::_scenery);
    f("defaultBackgroundReference", &W::_defaultBackgroundReference);
    f.Method("OnSupportButtonClick", &W::OnSupportButtonClick);
    f.Method("ShowFAQs", &W::ShowFAQs);
    f.Method("OnCopyToBuffer", &W::OnCopyToBuffer);
}
