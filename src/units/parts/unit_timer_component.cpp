/*
 * Shows a countdown over a zone and, at its end, a sign that the zone is ready. `Play` makes the
 * panel and subscribes to the game's tick, which then refreshes text and bar from the zone's
 * record; `Stop` ends the subscription and switches the panel to its finished look. Whether the
 * panel can be seen is decided apart from this, by `SetActivity`, so a hidden countdown goes on
 * running.
 */
#include "units/parts/unit_timer_component.h"

#include "economy/locale/locale_manager.h"
#include "engine/motion/motion.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "units/parts/components_creator.h"

// ---- the panel

void TimerView::Describe(Fields<TimerView>& f) {
    f.Base<Component>();
    f("canvas", &TimerView::_canvas);
    f("doneIcon", &TimerView::_doneIcon);
    f("clockIcon", &TimerView::_clockIcon);
    f("fillArea", &TimerView::_fillArea);
    f("value", &TimerView::_value);
    f("slider", &TimerView::_slider);
}

void TimerView::OnCreate() {
    CameraControlBase& camera = InteractionSystem::CameraControl();
    // Sets the size once from the current camera, so that the panel needn't wait for the next
    // zoom.
    UpdateScale(camera.OrthographicSize());
    camera.CameraScale.Subscribe(this, [this](float distance) { UpdateScale(distance); });
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] {
        // Only the finished text needs this: it is written once, while a running countdown
        // rewrites its text on ticks.
        if (_doneIcon->IsActiveSelf()) SetTimerDone();
    });
}

void TimerView::UpdateValue(const std::string& text, float part) {
    _value->SetText(text);
    _slider->SetValue(part);
}
void TimerView::UpdateScale(float distance) {
    // Grows in step with the camera's size: 7 gives a scale of 0.01, and 14 gives 0.02.
    _canvas->SetScale(distance * 0.01f / 7);
}

void TimerView::SetTimerStart() {
    _doneIcon->SetActive(false);
    _clockIcon->SetActive(true);
    _fillArea->SetActive(true);
}
void TimerView::SetTimerDone() {
    _doneIcon->SetActive(true);
    _clockIcon->SetActive(false);
    _fillArea->SetActive(false);
    _value->SetText(PointerHelper::LoadLocale("flash:1568807998"));
}

bool TimerView::SliderVisibility() const {
    return _slider->GetObject().IsActiveSelf();
}
void TimerView::SetSliderVisibility(bool isVisible) {
    _slider->GetObject().SetActive(isVisible);
}

// ---- the countdown

TimerView* UnitTimerComponent::MakeView() {
    if (_view) return _view.Get();
    // Puts the countdown's panel at the zone's middle, where the camera aims: the zone's own object stands at the
    // world's origin.
    _view = ComponentsCreator::AddViewByOriginal<TimerView>(_zone, SceneNavigator::Instance().TimerViewOriginal,
                                                            _zone.UnitView->AimTargetPosition());
    return _view.Get();
}

void UnitTimerComponent::Play() {
    // Drops an earlier subscription first, so that a second call doesn't leave two running.
    Destroy();
    if (!MakeView()) return;
    _view->SetTimerStart();
    _tick = Timer::OnTick().Subscribe(this, [this] { UpdateView(); });
    UpdateView();
}

void UnitTimerComponent::UpdateView() {
    const std::int64_t left = UnixTime::GetRemainingTimeProcess(_zone.UnitData.UpgradeTime());
    // At zero the panel keeps its last text and bar; the finished look comes only with `Stop`.
    if (left <= 0 || !_view) return;
    const UnitLevelItem* next = _zone.UnitAdminData->Level(1);
    // With an `UpgradeTime` of 200 and 50 left, the bar is filled to 1 - 0.25 = 0.75. Without a
    // level record or a duration it is full, which also avoids a division by zero.
    const float part = next && next->UpgradeTime > 0 ? 1 - float(left) / float(next->UpgradeTime) : 1;
    _view->UpdateValue(CountedWords::TimeLeft(left), part);
}

void UnitTimerComponent::Stop() {
    Destroy();
    // Makes the panel if need be, so this also works for a zone whose countdown never ran here.
    if (MakeView()) _view->SetTimerDone();
}

void UnitTimerComponent::Destroy() {
    // The exchange sets `_tick` to 0, which stands for no subscription, so a repeated call does
    // nothing.
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
}

void UnitTimerComponent::RefreshState(ActionState state) {
    if (state == ActionState::Upgrade && MakeView()) _view->ShowCanvas();
}

void UnitTimerComponent::SetActivity(bool isActive) {
    const ActionState state = _zone.UnitData.ActionState();
    const bool isOpening = state == ActionState::Upgrade || state == ActionState::ReadyUpgrade;
    // These conditions hold back only showing; a request to hide goes through in any state.
    if (isActive && (!isOpening || Rearranging::IsOn())) return;  // the panel shows itself after the rearranging
    // Showing makes a panel on demand, but hiding doesn't make one just to hide it.
    if (isActive ? !MakeView() : !_view) return;
    Object& panel = _view->GetObject();
    // Ends a growth still under way, which would otherwise go on scaling the panel while it is
    // hidden or grows anew from 0.
    _growing.Kill();
    panel.SetActive(isActive);
    if (!isActive) return;
    _view->ShowCanvas();
    panel.SetScale(0);
    _growing = Motion::Play(ScaleTo(&panel, 1, 0.2f).Ease(Ease::OutQuad));
}

bool UnitTimerComponent::Visible() const {
    return _view && _view->GetObject().IsActiveSelf();
}
