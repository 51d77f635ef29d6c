/*
 * Shows the progress of deliveries on a bar with two presents, and hands out the present that is
 * due. The page keeps no state of its own: Initialize reads it all from the order table, and
 * ShowTrack places the presents on the bar. OnGetReward takes the present, redraws the page and
 * then animates the icon of the present just taken.
 */
#include "ui/facilities/orders/order_table_reward_panel.h"

#include <algorithm>

#include "activities/order_table_manager.h"
#include "engine/ui/controls/progress_bar.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/tips/tip_handler.h"

// ---- a present

void OrderTableRewardIcon::Describe(Fields<OrderTableRewardIcon>& f) {
    using I = OrderTableRewardIcon;
    f("check", &I::_check);
    f("present", &I::_presentBox);
    f("steps", &I::_steps);
    f("tip", &I::_multipleRewardTip);
    f.Method("ShowTip", &I::ShowTip);
    f.Method("HideTip", &I::HideTip);
}

void OrderTableRewardIcon::Initialize(Params params) {
    _params = std::move(params);
    // Ends an animation that is still running, which would otherwise overwrite the look set below.
    _sequence.Kill();
    _check->SetFill(_params.IsDone ? 1 : 0);
    _presentBox->SetAlpha(_params.IsDone ? 0 : 1);
    _steps->SetText(std::to_string(_params.Steps));
    // Places the icon by its share of the bar: 5 of 20 steps gives 0.25 of the width. The lower
    // limit of 1 prevents a division by zero, and the upper limit keeps the icon on the bar.
    const Vec2 place(std::min(1.0f, float(_params.Steps) / float(std::max(1, _params.AllSteps))), 0.5f);
    Get<RectTransform>()->SetAnchors({place, place});
}

void OrderTableRewardIcon::GetRewardAnimation() {
    constexpr float Seconds = 0.5f;
    // Goes back to the unopened look first, because Initialize has already drawn the present as
    // taken.
    _check->SetFill(0);
    _presentBox->SetAlpha(1);
    _sequence.Append(Change<&Image::Fill, &Image::SetFill>(_check, 1, Seconds)).Join(FadeTo(_presentBox, 0, Seconds));
}

void OrderTableRewardIcon::ShowTip() {
    _multipleRewardTip->Initialize({_params.Reward, &GetObject(), _params.Title});
}

void OrderTableRewardIcon::HideTip() {
    _multipleRewardTip->CleanUp();
}

// ---- the page

void OrderTableRewardPanel::Describe(Fields<OrderTableRewardPanel>& f) {
    using P = OrderTableRewardPanel;
    f("progress", &P::_progressSlider);
    f("progressText", &P::_progressText);
    f("reward", &P::_iconFieldPanel);
    f("first", &P::_firstRewardIcon);
    f("second", &P::_secondRewardIcon);
    f("button", &P::_getRewardButton);
    f("nextRewardText", &P::_nextRewardText);
    f("nextDayText", &P::_nextDayRewardText);
    f("badge", &P::_rewardNotification);
    f.Method("OnGetReward", &P::OnGetReward);
}

void OrderTableRewardPanel::Initialize() {
    const OrdersTableMediator& table = OrderTableManager::Mediator();
    const bool isOneLeft = table.OriginData() && table.ReceivedRewards() < OrdersTableMediator::Second;
    const bool canTake = table.IsCanGetReward();
    // Stays empty when the table has no data or no present is left.
    std::optional<IconFieldPanel::Params> reward;
    if (isOneLeft) {
        reward.emplace();
        for (const auto& [sid, count] : table.GetCurrentReward()) reward->Items.push_back({sid, count});
    }
    _iconFieldPanel->Initialize(reward);
    // While a present is left, the page shows either this text or the button, depending on whether
    // the present can be taken yet.
    _nextRewardText->SetActive(isOneLeft && !canTake);
    _getRewardButton->SetActive(canTake);
    _rewardNotification->SetActive(canTake);
    _nextDayRewardText->SetActive(!isOneLeft);
    _progressSlider->GetObject().SetActive(table.OriginData());
    // ShowTrack reads OriginData without a check, so it must not run when that is null.
    if (table.OriginData()) ShowTrack();
}

void OrderTableRewardPanel::ShowTrack() {
    const OrdersTableMediator& table = OrderTableManager::Mediator();
    // The second present stands at the end of the bar, so its steps are the length of the whole
    // bar.
    const int allSteps = table.OriginData()->SecondReward.StepsToAchieve;
    // Presents are received in order, so one counts as done when the number received has reached
    // its day.
    const auto present = [&](int day, const char* title, int steps) {
        return OrderTableRewardIcon::Params{table.ReceivedRewards() >= day, table.GetRewardForDay(day),
                                            PointerHelper::LoadLocale(title), steps, allSteps};
    };
    _firstRewardIcon->Initialize(
        present(OrdersTableMediator::First, "flash:1598006057", table.OriginData()->FirstReward.StepsToAchieve));
    _secondRewardIcon->Initialize(present(OrdersTableMediator::Second, "flash:1598006070", allSteps));
    _progressSlider->SetRange(0, float(allSteps));
    _progressSlider->SetValue(float(table.Steps()));
    // Deliveries beyond the last present are not counted in the text: 14 with a goal of 12 shows
    // as "12/12".
    _progressText->SetText(fmt::format("{}/{}", std::min(table.Steps(), allSteps), allSteps));
}

void OrderTableRewardPanel::OnGetReward() {
    OrdersTableMediator& table = OrderTableManager::Mediator();
    if (!table.IsCanGetReward()) return;
    // Plays while the field still shows the present being taken; the redraw below replaces it with
    // the next one.
    _iconFieldPanel->PlayFxReward();
    table.ReceiveCurrentReward();
    // Comes before the animation, because an icon's Initialize kills its sequence. The number
    // received already includes this present, so below it tells which icon to animate.
    Initialize();
    (table.ReceivedRewards() == OrdersTableMediator::First ? _firstRewardIcon : _secondRewardIcon)
        ->GetRewardAnimation();
}
