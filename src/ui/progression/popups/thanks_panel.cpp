/*
 * Shows a list of rewards with a thank-you text, and on the button's tap flies their icons to the
 * counters while the panel fades. Initialize sets aside the rewards still to be paid and the
 * callback. OnGetButtonClick starts the flight, then pays and calls back without waiting for it to
 * end. FlyRewards only animates and finally closes the window.
 */
#include "ui/progression/popups/thanks_panel.h"

#include <algorithm>
#include <utility>

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/progression/rewards/icon_quest_reward.h"
#include "ui/progression/rewards/slerp.h"

Routine ThanksPanel::LoadDependency() {
    const std::string personage = PersonageSeasonService::GetPersonageByTheme("Ziziz_Full");
    _personage->SetSprite(co_await AddressableManager::LoadSprite(personage, AssetKey()));
}

void ThanksPanel::Initialize(const PopupWindowParams& params) {
    const auto& thanks = dynamic_cast<const Params&>(params);
    _thankText->SetText(PointerHelper::LoadLocale(thanks.Title.empty() ? "flash:1560952070" : thanks.Title));
    _bottomText->SetText(PointerHelper::LoadLocale(thanks.Message.empty() ? "flash:1560952179" : thanks.Message));
    _headerText->SetText(PointerHelper::LoadLocale("flash:1560952240"));
    _getText->SetText(PointerHelper::LoadLocale("flash:1504614197776"));
    // An earlier use leaves the button disabled and the panel faded to 0, so both are restored
    // here.
    _button->SetInteractable(true);
    _panelMain->SetAlpha(1);

    std::vector<RewardElementParam> items;
    _unpaid.clear();
    _onTaken = thanks.OnTaken;
    for (const auto& [sid, count] : thanks.Reward) {
        items.push_back({sid, count, GiftSprite(sid, "QX_money_4_0")});
        // Without IsNeedGetReward the rewards are shown but not paid by this panel.
        if (thanks.IsNeedGetReward) _unpaid.push_back({sid, count});
    }
    FillSlots(_rewards, items, &RewardElementParam::Sid);
    for (const auto& icon : _rewardsFly) icon->GetObject().SetActive(false);
    AudioManager::SfxPlayer.Play("Gift");
}

void ThanksPanel::OnGetButtonClick() {
    _button->SetInteractable(false);
    Start(FlyRewards());
    // Payment happens within the tap, so a window closed in mid-flight loses only the animation.
    // Emptying the list keeps a repeated call from paying twice.
    StockManager::Transaction().Add({.Materials = std::exchange(_unpaid, {}), .IsUnlimited = true});
    if (_onTaken) std::exchange(_onTaken, {})();
}

Routine ThanksPanel::FlyRewards() {
    co_await Seconds(0.3);
    for (float t = 0; t < 1;) {
        // At 2 units a second the flight takes half a second; a frame of 0.1 seconds adds 0.2. The
        // cap at 1 makes the last frame end with scale and alpha at exactly 0.
        t = std::min(t + 2 * Clock::Get().FrameTime(), 1.0f);
        // Stops at the first inactive slot, so filled slots have to come first, and _rewardsFly
        // needs an entry for each of them.
        for (std::size_t i = 0; i < _rewards.size() && _rewards[i]->GetObject().IsActiveSelf(); ++i) {
            const Image& source = _rewards[i]->Icon();
            const Vec2 counter = UiRewardV2FxSystem::GetDestinationPosition(_rewards[i]->Sid());
            _rewardsFly[i]->SetSprite(source.Sprite());
            Object& icon = _rewardsFly[i]->GetObject();
            icon.SetActive(true);
            icon.SetWorldPosition(Slerp(source.GetObject().WorldPosition(), counter, t));
            icon.SetScale(1 - t);
        }
        _panelMain->SetAlpha(1 - t);
        co_await NextFrame();
    }
    co_await Seconds(0.5);
    GetObject().GetAbove<IWindow>()->CleanUp();
}

void ThanksPanel::Describe(Fields<ThanksPanel>& f) {
    using P = ThanksPanel;
    f("thankText", &P::_thankText);
    f("headerText", &P::_headerText);
    f("bottomText", &P::_bottomText);
    f("getText", &P::_getText);
    f("rewards", &P::_rewards);
    f("rewardsFly", &P::_rewardsFly);
    f("personage", &P::_personage);
    f("panelMain", &P::_panelMain);
    f("button", &P::_button);
    f.Method("OnGetButtonClick", &P::OnGetButtonClick);
}
