#include "tutorial/cut_scenes/cut_scene_window.h"

#include <utility>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/ui/canvas.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "tutorial/cut_scenes/cut_scene_manager.h"

// ---- the panel

void CutScenePanel::Describe(Fields<CutScenePanel>& f) {
    f.Base<Component>();
    f("topBorder", &CutScenePanel::_topBorder);
    f("botBorder", &CutScenePanel::_botBorder);
    f("nextText", &CutScenePanel::_nextText);
    f("fadeImage", &CutScenePanel::_fadeImage);
}

void CutScenePanel::Initialize() {
    constexpr float Outside = 250, SlideSeconds = 1;
    ShowBorders(true);
    Sequence()
        .Append(MoveAnchoredTo(_topBorder, OnlyY(0), SlideSeconds).From(Vec2(0, Outside)))
        .Join(MoveAnchoredTo(_botBorder, OnlyY(0), SlideSeconds).From(Vec2(0, -Outside)));
}

void CutScenePanel::ShowBorders(bool isShown) {
    _topBorder->SetActive(isShown);
    _botBorder->SetActive(isShown);
}

Sequence CutScenePanel::CloseEffect(std::function<void()> action) {
    // Hide the bars above and below the cut scene while the screen is dark, so that the city comes back without them.
    return Sequence()
        .Append(FadeTo(_fadeImage, 1, FadeSeconds))
        .Call(std::move(action))
        .Call([this] { ShowBorders(false); })
        .Append(FadeTo(_fadeImage, 0, FadeSeconds))
        .EndWith(*this);
}

// ---- the window

void CutSceneWindow::Describe(Fields<CutSceneWindow>& f) {
    f.Base<IWindow>();
    f("panel", &CutSceneWindow::_panel);
    f.Method("OnClose", &CutSceneWindow::OnClose);
}

void CutSceneWindow::Initialize(Params* params) {
    constexpr int SecondsBeforeSkip = 3;
    if (!params) return CleanUp();
    _params.CloseAction = params->CloseAction;
    _params.CutSceneId = params->CutSceneId;
    _isOpen = true;
    _isFading = false;
    _skipAllowedTime = UnixTime::NowTime() + SecondsBeforeSkip;
    Timer::OnTick().Unsubscribe(this);  // the window may have been hidden instead of closed
    Timer::OnTick().Subscribe(this, [this] { OnTick(); });
    _panel->Initialize();
    // Run the opening script only once: a window that was hidden under another one opens anew when its cut scene has
    // begun already, or is over.
    SetIsLockSkip(std::exchange(params->IsLockSkip, false));
    if (const auto script = std::exchange(params->OpenAction, {})) script();
}

void CutSceneWindow::OnCleanUp() {
    _isOpen = false;
    CutSceneManager::StopTargetOnScene();
    Timer::OnTick().Unsubscribe(this);
}

void CutSceneWindow::SetIsLockSkip(bool isLocked) {
    _params.IsLockSkip = isLocked;
    OnTick();
}

void CutSceneWindow::OnTick() {
    _panel->SetNextSkipTextActive(!_params.IsLockSkip && _skipAllowedTime < UnixTime::NowTime());
}

void CutSceneWindow::OnClose() {
    if (!_isOpen || _isFading || _params.IsLockSkip || UnixTime::NowTime() < _skipAllowedTime) return;
    EventListener::OnDataUpdate(SimpleEventData(EventType::CutSceneSkip, _params.CutSceneId));
    _params.CloseAction ? CloseWithEffect(_params.CloseAction) : CleanUp();
}

void CutSceneWindow::CloseWithEffect(std::function<void()> action) {
    _isFading = true;
    _panel->CloseEffect(std::move(action)).Call([this, request = Id()] {
        if (_isOpen && Id() == request) CleanUp();
    });
}
