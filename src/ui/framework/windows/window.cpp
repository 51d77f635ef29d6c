/*
 * Takes a window through opening and closing. An opening waits for the art, brings the window to
 * the front, fills it, tells listeners and starts the animation; a closing shields it, plays it
 * out, hides it, releases the art and runs the callbacks. `_hidings` ties the two together: hiding
 * or closing raises it, and an opening that finds it changed gives up.
 */
#include "ui/framework/windows/window.h"

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/events/event_listener.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/second_taps.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"

namespace {
/// Seconds after which the window's animation is over and it covers the city.
constexpr double CameraDelay = 1;
constexpr float FadedMusic = 0.2f;

// Started by `TakeCamera` and stopped by `ReturnCamera`, so a window that closes within the first
// second never switches the camera off.
Routine DisableRenderProcess() {
    co_await Seconds(CameraDelay);
    co_await Until(InteractionSystem::HasPictures);  // pictures missing now would be missing until the window closes
    IWindow::SetRender(false);
}
}  // namespace

Routine IWindow::BaseInitialize(int id, Ref<IWindowParams> params) {
    _id = id;
    // Copied before the first wait: if it is 3 here and the window is closed during loading, it is
    // higher afterwards, and the routine ends before `BringToFront` could show the window again.
    const int hidings = _hidings;
    if (!AssetKey().empty()) AddressableManager::Share(AssetKey(), this);
    co_await LoadFor(params);
    if (hidings != _hidings) co_return;

    // Comes before the filling, because `FillFrom` may close the window, and activating it
    // afterwards would bring it back.
    BringToFront();
    if (!_isInitialized) {
        InitialInitialize();
        _animationService.Initialize(_sidePanels, _backgroundGraphic, _centerPanel, float(_panelsOffset));
        _isInitialized = true;
    }
    FillFrom(params.Get());
    if (hidings != _hidings) co_return;  // the window had nothing to show

    InitializedEvent.Raise();
    EventListener::OnDataUpdate(OpenWindowEventData(*this));
    TakeCamera();
    SecondTaps::WindowOpened(IsLockedMainInput());
    _animationService.Play();
    if (IsNeedFadeMainThemeOnOpen()) AudioManager::WindowOpenWithMainThemeFaded(*this, FadedMusic);
}

void IWindow::BringToFront() {
    GetObject().SetLast();
    if (IsShowDashboard())
        if (auto* dashboard = UISystem::MainDashboardPanel()) dashboard->GetObject().SetLast();
    if (UISystem::UiRaycastBlocker().IsActive()) UISystem::UiRaycastBlocker().SetAsLastSibling();
    SetActive(true);
}

void IWindow::SetActive(bool value) {
    if (!value) {
        ++_hidings;
        ReturnCamera();
        AudioManager::WindowGone(*this);
    }
    GetObject().SetActive(value);
}

// ---- the camera

void IWindow::SetRender(bool value) {
    CameraControlBase& control = InteractionSystem::CameraControl();
    if (FrozenCity* frozen = UISystem::FrozenCity(); frozen && control.GetCamera())
        value ? frozen->Hide() : frozen->Show(*control.GetCamera());
    control.SetActive(value);
}

void IWindow::TakeCamera() {
    if (!IsNeedDisableCameraComponent()) return;
    // Set while the camera is still on, so that `ReturnCamera` also cancels a switch that is
    // pending.
    _hasCamera = true;
    _renderProcess.Stop();
    _renderProcess = SceneNavigator::StartCoroutine(DisableRenderProcess());
}

void IWindow::ReturnCamera() {
    // A closing gets here twice, from `CleanUp` and from `SetActive(false)`; the second call
    // changes nothing.
    if (!_hasCamera) return;
    _hasCamera = false;
    _renderProcess.Stop();
    SetRender(true);
}

// ---- closing

void IWindow::CleanUp(std::function<void()> callback) {
    if (callback) _closeCallbacks.push_back(std::move(callback));
    if (_isClosing) return;
    _isClosing = true;
    if (_state != InterfaceState::Default) UiArrowService::ResetIn(GetObject());
    ++_hidings;
    SetShielded(true);
    OnCleanUp();
    // Lines up behind the callbacks given so far: after `CleanUp(a)` and, during the animation,
    // `CleanUp(b)`, the order is a, `OnClosed`, b.
    _closeCallbacks.emplace_back([this] { OnClosed(); });
    // Done before the animation, so that the city is drawn again while the window uncovers it.
    ReturnCamera();
    HideAnimation([this] {
        if (_animationService.IsPlayed())
            _animationService.PlayBackwards([this] { Closed(); });
        else
            Closed();
    });
}

void IWindow::Closed() {
    EndShowingWorld(*this);
    SetActive(false);
    SetShielded(false);
    if (const std::string key = AssetKey(); !key.empty()) AddressableManager::Release(key, this);
    // The window counts as closing until its last callback has run: what a callback opens must not be taken for the
    // closing window.
    while (!_closeCallbacks.empty())
        for (const auto& callback : std::exchange(_closeCallbacks, {})) callback();
    // Cleared before the event, since the window manager answers it by opening the next request,
    // and holds back one whose window is still closing.
    _isClosing = false;
    CleanedUpEvent.Raise();
}

void IWindow::SetShielded(bool value) {
    if (!_shield) {
        if (!value) return;
        Object& shield = GetObject().AddChild("shield");
        shield.Add<RectTransform>().SetAnchors({{0, 0}, {1, 1}});
        shield.Add<Image>();
        _shield = &shield;
    }
    // Children added since the last use would otherwise lie in front of the shield.
    _shield->SetLast();
    _shield->SetActive(value);
}

void IWindow::Describe(Fields<IWindow>& f) {
    f("state", &IWindow::_state);
    f("background", &IWindow::_backgroundGraphic);
    f("centerPanel", &IWindow::_centerPanel);
    f("panelsOffset", &IWindow::_panelsOffset);
    f("sidePanels", &IWindow::_sidePanels);
    f.Method("CloseButtonAction", &IWindow::CloseButtonAction);
}
