/*
 * Plays the panel's entrance as a coroutine of three timed stages and then leaves only the button
 * to be tapped. `Initialize` hides the parts and starts `Appear`, which awaits `Stage` once per
 * stage with a function that draws the state at a given time. Taps don't skip anything: `OnClick`
 * raises a stage's entry in `_timeScales`, which the running loop reads in each frame. The window
 * passes in its own clean-up as the closing action, and takes the blocker and the finger away when
 * it goes.
 */
#include "tutorial/windows/tutorial_workers_limit_window.h"

#include <algorithm>
#include <utility>

#include "engine/core/clock.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

namespace {
/// The scale of an element that pops up: it grows to 1.2 in 0.3 seconds, and then settles at 1.
float PoppingScale(float time, float secondsToSettle) {
    constexpr float Largest = 1.2f, Growing = 0.3f;
    // A negative time gives 0, so a caller can delay an element by subtracting from the time. With
    // 0.1 seconds to settle, the scale is 0.6 at 0.15 seconds, 1.2 at 0.3 and 1.1 at 0.35.
    if (time < Growing) return std::max(0.0f, time) / Growing * Largest;
    return std::max(1.0f, Largest - (Largest - 1) * (time - Growing) / secondsToSettle);
}
}  // namespace

void TutorialWorkersLimitPanel::Initialize(std::function<void()> close) {
    UISystem::UiRaycastBlocker().UiBlockAllExcept(true, {}, RaycastBlocker::BlockMode::UiMode, {&GetObject()});
    _ziziz->SetScale(0);
    _cloud->SetScale(0);
    _button->GetObject().SetActive(false);
    _timeScales.fill(1);
    Start(Appear(std::move(close)));
}

Routine TutorialWorkersLimitPanel::Appear(std::function<void()> close) {
    constexpr float FadeSeconds = 0.5f;
    const auto fadeIn = [this](float time) { _canvasGroup->SetAlpha(time / FadeSeconds); };
    const auto speak = [this](float time) {
        _ziziz->SetScale(PoppingScale(time, 0.1f));
        // The cloud starts when the portrait has settled, at 0.3 + 0.1 seconds, and needs 0.45
        // more. That makes the 0.85 seconds of this stage below; change them together.
        _cloud->SetScale(PoppingScale(time - 0.4f, 0.15f));
    };
    const auto showButton = [this](float time) { _button->SetAlpha(time / FadeSeconds); };

    co_await Stage(0, FadeSeconds, fadeIn);
    co_await Stage(1, 0.85f, speak);
    _button->GetObject().SetActive(true);
    co_await Stage(2, FadeSeconds, showButton);

    Object& button = _button->GetObject();
    UISystem::UiRaycastBlocker().UiBlockAllExcept(false, close, RaycastBlocker::BlockMode::UiMode, {&button});
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *RectTransform::Of(button),
                                 FingerPointer::FingerTurn::Bottom, true);
}

void TutorialWorkersLimitPanel::OnClick() {
    constexpr float Hurry = 5;
    // After a tap in the last stage the count is 3, and further taps do nothing.
    if (_clickCount < _timeScales.size()) _timeScales[_clickCount++] = Hurry;
}

Routine TutorialWorkersLimitPanel::Stage(std::size_t number, float seconds, std::function<void(float)> show) {
    // Points the next tap at this stage even if nobody tapped during the one before. The scales
    // stay, so a second tap made early still hurries this stage.
    _clickCount = number;
    // The scale is read anew in each frame, so a tap works in the middle of a stage. Hurried from
    // its start, a stage of 0.5 seconds takes about 0.1.
    for (float time = 0; time < seconds; time += float(Clock::Get().FrameTime()) * _timeScales[number]) {
        show(time);
        co_await NextFrame();
    }
    // The loop stops before it shows the end, and frames rarely hit it exactly; this call sets the
    // final state.
    show(seconds);
}

void TutorialWorkersLimitPanel::Describe(Fields<TutorialWorkersLimitPanel>& f) {
    using P = TutorialWorkersLimitPanel;
    f("group", &P::_canvasGroup);
    f("button", &P::_button);
    f("cloud", &P::_cloud);
    f("frame", &P::_ziziz);
    f.Method("OnClick", &P::OnClick);
}

void TutorialWorkersLimitWindow::Initialize(Params* params) {
    _onClose = params ? params->CloseCallback : nullptr;
    _panel->Initialize([this] { CleanUp(); });
}

void TutorialWorkersLimitWindow::OnCleanUp() {
    UISystem::UiRaycastBlocker().Reset();
    FingerPointer::CleanUp();
    CleanUp(std::exchange(_onClose, {}));
}

void TutorialWorkersLimitWindow::Describe(Fields<TutorialWorkersLimitWindow>& f) {
    f.Base<IWindow>();
    f("panel", &TutorialWorkersLimitWindow::_panel);
}
