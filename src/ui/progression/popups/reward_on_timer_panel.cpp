/*
 * Runs the pop-up of a timed gift through two states, a countdown and a gift ready to take.
 * Initialize copies what it needs from the shared gift state and picks the state by the clock.
 * SetState shows one of the two and subscribes to the timer only for the countdown, and OnTick
 * switches over once the end time has passed. Taking the gift collects it through the same shared
 * state, then plays the reward's flight and closes the window.
 */
#include "ui/progression/popups/reward_on_timer_panel.h"

#include "content/addressables/addressable_manager.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/ui/controls/button.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/constant_lists.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "monetisation/popups/reward_on_timer_state.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "services/settings/rate_us_window.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/framework/windows/window_manager.h"

namespace {

void ShowInAll(const std::vector<Ref<Image>>& images, const Sprite* sprite) {
    for (const auto& image : images) image->SetSprite(sprite);
}

}  // namespace

Routine RewardOnTimerPanel::LoadDependency() {
    const Sprite* back = co_await AddressableManager::LoadSprite("Sale_HouseBack", AssetKey());
    const Sprite* blue = co_await AddressableManager::LoadSprite("Blue", AssetKey());
    const Sprite* yellow = co_await AddressableManager::LoadSprite("Yellow", AssetKey());
    _stand->SetSprite(co_await AddressableManager::LoadSprite("Stand_blue", AssetKey()));
    ShowInAll(_timerBacks, back);
    ShowInAll(_blueBalloons, blue);
    ShowInAll(_yellowBalloons, yellow);
    ShowInAll(_timerIcons, IconHelper::LoadIcon(ListConstant::Stopwatch));
}

void RewardOnTimerPanel::Initialize(const PopupWindowParams& params) {
    _state = dynamic_cast<const Params&>(params).State;
    // Closes the window when its gift is gone: taken already, since its icon on the main screen stays for a moment, or
    // the city was loaded anew while the pop-up waited.
    if (!_state || _state->SaveData.IsRewardCollected() || _state->OriginData.Reward.empty())
        return GetObject().GetAbove<IWindow>()->CleanUp();
    _incomeTitle->SetText(PointerHelper::LoadLocale("flash:1493974923932"));
    _grabButtonText->SetText(PointerHelper::LoadLocale("flash:1491399820574"));
    _activeStateMessage->SetText(PointerHelper::LoadLocale("flash:1555402341"));
    _completeStateMessage->SetText(PointerHelper::LoadLocale("flash:1613741807"));
    _grabButton->SetInteractable(true);

    const ScriptableIntInt& reward = _state->OriginData.Reward.front();
    _rewardSid = reward.Key;
    // A unit shows no amount, while 5 of some other reward reads "x5".
    _amount->SetText(AdminDataHelper::IsUnit(_rewardSid) ? "" : fmt::format("x{}", reward.Value));
    _beautyShot->SetSprite(PointerHelper::LoadSprite(IconHelper::GetSpriteName(_rewardSid)));
    // SetState reads the sid, and its first tick reads the end time, so both are set before it is
    // called.
    _endTime = _state->EndTime();
    SetState(UnixTime::NowTime() < _endTime);
    EventListener::OnDataUpdate(RewardOnTimerEventData(RewardOnTimerEventData::ActionType::Appear));
}

void RewardOnTimerPanel::SetState(bool isActive) {
    _activeState->SetActive(isActive);
    _completeState->SetActive(!isActive);
    // Dropping the old subscription first keeps a repeated call from ticking twice, and it is what
    // stops the countdown in the ready state.
    Timer::OnTick().Unsubscribe(this);
    if (!isActive) return;
    const bool isBuilding = AdminDataHelper::IsUnit(_rewardSid);
    _income->Initialize(isBuilding ? IncomeService(_rewardSid).GetParams(true).TimeIncomeParams : std::nullopt);
    // The title follows the income panel's own visibility, so that is read only after the panel
    // has been initialized.
    _incomeTitle->GetObject().SetActive(_income->GetObject().IsActiveSelf());
    // Subscribing comes before the direct tick: if the time has just run out, OnTick calls
    // SetState(false), which must find this subscription to remove it. The direct tick fills the
    // text without waiting for the timer.
    Timer::OnTick().Subscribe(this, [this] { OnTick(); });
    OnTick();
}

void RewardOnTimerPanel::OnTick() {
    // With an end time of 1000 the countdown still stands at 1000 and gives way at 1001.
    if (_endTime < UnixTime::NowTime()) return SetState(false);
    _timerText->SetText(CountedWords::TimeLeft(UnixTime::GetRemainingTimeProcess(_endTime)));
}

void RewardOnTimerPanel::OnGrabButtonClick() {
    _grabButton->SetInteractable(false);
    if (!_state) return;
    _state->CollectReward();  // before the gift flies, or it could be taken again meanwhile
    // The callback holds a window closer instead of the panel, and closes this window before the
    // rating window is queued.
    UiRewardV2FxSystem::Play(_rewardSid, *_beautyShot, true, [close = CloserOfWindow(*this)] {
        close();
        if (!UserManager::RateUs().IsDontShowAgain()) WindowManager::AddUnique<RateUsWindow>(WindowPriority::Low);
    });
}

void RewardOnTimerPanel::CleanUp() {
    // The tick callback holds a bare this, so it must not outlast the panel's use.
    Timer::OnTick().Unsubscribe(this);
}

void RewardOnTimerPanel::Describe(Fields<RewardOnTimerPanel>& f) {
    using P = RewardOnTimerPanel;
    f("stand", &P::_stand);
    f("beautyShot", &P::_beautyShot);
    f("amount", &P::_amount);
    f("timerBacks", &P::_timerBacks);
    f("blueBalloons", &P::_blueBalloons);
    f("yellowBalloons", &P::_yellowBalloons);
    f("timerIcons", &P::_timerIcons);
    f("timerText", &P::_timerText);
    f("activeStateMessage", &P::_activeStateMessage);
    f("completeStateMessage", &P::_completeStateMessage);
    f("incomeTitle", &P::_incomeTitle);
    f("grabButtonText", &P::_grabButtonText);
    f("activeState", &P::_activeState);
    f("completeState", &P::_completeState);
    f("income", &P::_income);
    f("grabButton", &P::_grabButton);
    f.Method("OnGrabButtonClick", &P::OnGrabButtonClick);
}
