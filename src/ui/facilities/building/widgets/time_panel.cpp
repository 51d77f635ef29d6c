/*
 * Runs a countdown for one building's process: Initialize stores the parameters and subscribes to
 * the timer, and each tick either redraws the time or calls the owner's function once the process
 * is over. Both classes share `_params`, which is empty whenever no process is shown, so CleanUp
 * drops it together with the subscription. The second class overrides ShowTime, and so its video
 * button is checked again at each redraw.
 */
#include "ui/facilities/building/widgets/time_panel.h"

#include <algorithm>
#include <utility>

#include "engine/core/log.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads/unit_process_speed_up_service.h"
#include "monetisation/ads_manager.h"
#include "server/time/timer.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/framework/fields/slots.h"
#include "units/unit_data.h"

void TimePanel::Describe(Fields<TimePanel>& f) {
    f("title", &TimePanel::_title);
    f("progressBar", &TimePanel::_progressBar);
    f("boostButton", &TimePanel::_boostButton);
    f("timerIcon", &TimePanel::_timerIcon);
    f("prepend", &TimePanel::_prependKey);
}

// Starts from a clean state, so it can be called again for another process without a second
// subscription. Without a process, a panel with an icon shows the plain duration and does not
// tick.
void TimePanel::Initialize(const std::optional<Params>& params) {
    CleanUp();
    if (params) _params = params->TickTimeTextParams;
    if (_timerIcon) _timerIcon->SetActive(!_params);
    if (_boostButton) _boostButton->GetObject().SetActive(bool(_params));
    if (params && !_params && _timerIcon) return ShowDuration(params->InitText);
    if (!ShowIfAny(*this, _params)) return;
    _tick = Timer::OnTick().Subscribe(this, [this] { OnTimerUpdate(); });
    if (_boostButton)
        _boostButton->Initialize([this] { return RemainingSeconds(); }, _params->OnBoost, _params->BoostButtonText);
    ShowTime();
}

void TimePanel::CleanUp() {
    // Setting `_tick` to 0 makes a repeated CleanUp harmless, which matters because Initialize
    // begins with one.
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
    if (_boostButton) _boostButton->CleanUp();
    _params.reset();
}

int TimePanel::RemainingSeconds() const {
    return _params && _params->UnitData ? UnitProcessSpeedUpService::GetProcessRemainTime(*_params->UnitData) : 0;
}

/// Updates the countdown every second, and tells its owner when the time is over. Does nothing while the countdown is
/// hidden, as during a purchase.
void TimePanel::OnTimerUpdate() {
    if (!_params || !GetObject().IsActive()) return;
    const ActionState state = _params->UnitData ? _params->UnitData->ActionState() : ActionState::SimpleStage;
    const bool isRunning = state == ActionState::Upgrade || state == ActionState::Crafting;
    // Zero still counts as running, so the owner is called only when the remaining time is
    // negative or the unit has left both states. Without unit data that happens at the first tick.
    if (isRunning && RemainingSeconds() >= 0) return ShowTime();
    // Calls a copy of the function, since the countdown's owner usually cleans this panel up during the call.
    if (const auto callback = _params->Callback) callback();
}

void TimePanel::ShowDuration(const std::string& text) {
    GetObject().SetActive(true);
    _title->SetText(text);
    _progressBar->SetValue(0);
}

void TimePanel::ShowTime() {
    const int left = std::max(0, RemainingSeconds());
    std::string text = CountedWords::TimeLeft(left);
    if (!_prependKey.empty()) text = PointerHelper::LoadLocale(_prependKey) + " " + text;
    if (!_params->Append.empty()) text += " " + _params->Append;
    _title->SetText(text);
    // The bar fills as time passes: with 25 of 100 seconds left it stands at 0.75. Taking the
    // largest of the three avoids division by zero and keeps the value from falling below 0 when
    // `left` exceeds ProcessTime.
    _progressBar->SetValue(1 - float(left) / float(std::max({1, left, _params->ProcessTime})));
}

// ---- with a video

void TimePanelWithAdButton::Describe(Fields<TimePanelWithAdButton>& f) {
    f.Base<TimePanel>();
    f("adButton", &TimePanelWithAdButton::_adButton);
    f("adButtonText", &TimePanelWithAdButton::_adButtonText);
    f.Method("OnButtonWatchAd", &TimePanelWithAdButton::OnButtonWatchAd);
}

void TimePanelWithAdButton::Initialize(const std::optional<Params>& params) {
    _adButton->SetInteractable(true);
    TimePanel::Initialize(params);
}

void TimePanelWithAdButton::CleanUp() {
    _adButton->GetObject().SetActive(false);
    TimePanel::CleanUp();
}

void TimePanelWithAdButton::ShowTime() {
    TimePanel::ShowTime();
    ShowAdButton(_params->IsCanShowAd && _params->IsCanShowAd());
}

void TimePanelWithAdButton::ShowAdButton(bool isShown) {
    if (isShown)
        _adButtonText->SetText(UnitProcessSpeedUpService::GetSpeedUpButtonText(*_params->UnitData) +
                               " <sprite=IconVideo>");
    Object& button = _adButton->GetObject();
    // The owner hears only of real changes, not of every tick, while the text above is renewed
    // each time.
    if (button.IsActiveSelf() == isShown) return;
    button.SetActive(isShown);
    if (_params->OnAdButtonChange) _params->OnAdButtonChange();
}

void TimePanelWithAdButton::OnButtonWatchAd() {
    Log::Info("OnButtonWatchAd click");
    _adButton->SetInteractable(false);
    if (_params && _params->OnWatchButtonClick) _params->OnWatchButtonClick();
    // Lets the player watch the next video when this one was closed early or has failed.
    const auto offerAgain = [this] { _adButton->SetInteractable(true); };
    // Asked after the owner's function, which may have started a video. If none is showing, the
    // button comes back at once; otherwise it waits for OnSkipped or the next Initialize.
    if (!AdsManager::IsAdShowing()) return offerAgain();
    AdsManager::RewardedAd().OnSkipped.Subscribe(this, offerAgain);
}
