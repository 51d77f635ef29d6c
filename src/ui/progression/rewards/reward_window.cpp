/*
 * Lists the rewards in icon slots, then sends the icons flying to the dashboard while the window
 * fades. Initialize sets up the dashboard with counters that do not refresh by themselves.
 * GetReward starts one flight for each visible icon, and the callback of each flight refreshes the
 * counter of its sid. The same window can be filled again, so Initialize undoes what GetReward
 * left behind: disabled buttons and faded groups.
 */
#include "ui/progression/rewards/reward_window.h"

#include <algorithm>

#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/rewards/icon_quest_reward.h"

namespace {

/// Shows only the counters to which a reward flies. They change when it arrives.
MainDashboardPanel::Params CountersFor(const std::vector<ScriptableIntInt>& reward) {
    // Tests the key of each pair, which is the sid, and ignores the amount.
    const auto has = [&](bool (*isKind)(int)) { return std::ranges::any_of(reward, isKind, &ScriptableIntInt::Key); };
    MainDashboardPanel::Params params;
    auto& right = params.TopRightParams.emplace();
    // With automatic refresh on, a counter could show the new total before its icon has landed.
    right.IsInteractable = right.IsIndicatorsButtonActive = right.IsNeedAutoRefresh = false;
    right.IsCoinActive = has(AdminDataHelper::IsCoin);
    right.IsFoodActive = has(AdminDataHelper::IsFood);
    right.IsBucksActive = has(AdminDataHelper::isBuck);
    auto& left = params.TopLeftParams.emplace();
    left.IsHappyEnable = left.IsTechnoEnable = false;
    left.IsExperienceEnable = has(AdminDataHelper::IsExperience);
    return params;
}

}  // namespace

void RewardWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    SetButtons(true);
    _titleText->SetText(params->TitleText);
    _descriptionText->SetText(params->DescriptionText);
    _descriptionText->GetObject().SetActive(!params->DescriptionText.empty());
    _buttonText->SetText(PointerHelper::LoadLocale("flash:1498637560378"));

    std::vector<RewardElementParam> rewards;
    for (const auto& [sid, amount] : params->Reward)
        rewards.push_back({sid, amount, PointerHelper::LoadSprite(IconHelper::GetSpriteName(sid))});
    FillSlots(_icons, rewards, &RewardElementParam::Sid);
    // A fade still running from the last GetReward would go on lowering the alpha, so it is
    // stopped before the groups are made opaque.
    _fading.Kill();
    for (const auto& group : _canvasGroups) group->SetAlpha(1);
    UISystem::MainDashboardPanel()->Initialize(*this, CountersFor(params->Reward));
}

void RewardWindow::GetReward() {
    // Both buttons go off before anything else, so that a second tap cannot start the flights
    // twice.
    SetButtons(false);
    std::vector<RewardFX::Params> flights;
    for (const auto& icon : _icons) {
        // Hidden icons are slots without a reward and get no flight.
        if (!icon->GetObject().IsActiveSelf()) continue;
        flights.push_back(UiRewardV2FxSystem::GetParamsFromIcon(icon->Sid(), icon->Icon(), true));
        // The callback runs later, so it holds a copy of the sid instead of the icon, and asks for
        // the dashboard again because it may be gone by then.
        flights.back().callback = [sid = icon->Sid()] {
            if (auto* dashboard = UISystem::MainDashboardPanel()) dashboard->RefreshIndicator(sid);
        };
    }
    UiRewardV2FxSystem::Play(std::move(flights), CloserOfWindow(*this));
    // Every fade is inserted at time 0, so the groups fade together over 1.5 seconds instead of
    // one after another.
    for (const auto& group : _canvasGroups) _fading.Insert(0, FadeTo(group, 0, 1.5f));
}

void RewardWindow::SetButtons(bool areOn) {
    _button->SetInteractable(areOn);
    _backButton->SetInteractable(areOn);
}

void RewardWindow::Describe(Fields<RewardWindow>& f) {
    using W = RewardWindow;
    f.Base<IWindow>();
    f("titleText", &W::_titleText);
    f("descriptionText", &W::_descriptionText);
    f("buttonText", &W::_buttonText);
    f("button", &W::_button);
    f("backButton", &W::_backButton);
    f("icons", &W::_icons);
    f("canvasGroups", &W::_canvasGroups);
    f.Method("GetReward", &W::GetReward);
}
