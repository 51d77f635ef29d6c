/*
 * Shows one day's gift and builds the animation that counts its amount up. `Initialize` must come
 * first, because the count starts from the amount in the copied data.
 */
#include "ui/offers/vip/vip_reward_daily_item.h"

void VipRewardDailyItem::Initialize(const VipRewardService::VipRewardDailyItemData& data) {
    _data = data;
    _title->SetText(data.Title);
    _rewardImage->SetSprite(data.SpriteIcon.Get());
    _rewardIcon->SetSprite(data.RewardIcon.Get());
    SetAmount(data.RewardAmountFrom);
}

void VipRewardDailyItem::SetAmount(int amount) {
    // Each step of the count passes through here, so this field follows the number on the label
    // and ends at `RewardAmountTo`.
    _data.RewardAmountFrom = amount;
    _amount->SetText(std::to_string(amount));
}

Sequence VipRewardDailyItem::GetIncrementSequence(float time) {
    using I = VipRewardDailyItem;
    // Only the count lasts for `time`; the other motions keep their own lengths, the glow's ending
    // at 1.7 s.
    return Sequence()
        .Insert(0, PunchPosition(*this, {0, 25}, 0.4f, {.Vibrato = 0}))
        .Insert(0, PunchScale(*this, {0.05f, 0.12f}, 0.4f, {.Vibrato = 0}))
        .Insert(0, ScaleTo(_rewardImage, 1.2f, 0.4f))
        .Insert(0.5f, ScaleTo(_rewardImage, 1, 0.4f))
        .Insert(0, Change<&I::Amount, &I::SetAmount>(this, _data.RewardAmountTo, time))
        .Insert(0, ScaleTo(_glow, 1.2f, 0.7f))
        .Insert(0.8f, ScaleTo(_glow, 1, 0.9f));
}

void VipRewardDailyItem::Describe(Fields<VipRewardDailyItem>& f) {
    using I = VipRewardDailyItem;
    f("picture", &I::_rewardImage);
    f("icon", &I::_rewardIcon);
    f("title", &I::_title);
    f("amount", &I::_amount);
    f("glow", &I::_glow);
}
