#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "ui/offers/vip/vip_reward_service.h"

/// One day's gift in the VIP window. Its amount counts up to what the new VIP status gives.
class VipRewardDailyItem : public Component {
public:
    void Initialize(const VipRewardService::VipRewardDailyItemData& data);
    Sequence GetIncrementSequence(float time);
    static void Describe(Fields<VipRewardDailyItem>& f);

private:
    int Amount() const { return _data.RewardAmountFrom; }
    void SetAmount(int amount);

    Ref<Image> _rewardImage, _rewardIcon;
    Ref<Label> _title, _amount;
    Ref<Object> _glow;
    VipRewardService::VipRewardDailyItemData _data;
};
