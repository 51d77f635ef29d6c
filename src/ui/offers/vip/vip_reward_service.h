#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"

/// Works out what the player's VIP status has brought.
namespace VipRewardService {

/// One day of the calendar of daily gifts, with the gift's amount at the previous and at the current VIP status.
struct VipRewardDailyItemData {
    std::string Title;
    int RewardAmountFrom = 0, RewardAmountTo = 0;
    Ref<const Sprite> RewardIcon, SpriteIcon;
};

struct VipRewardPanelData {
    std::vector<VipRewardDailyItemData> VipRewardDailyItemDatas;
    int CurrentVipStatus = 0;
    std::string TitleLocale, VipInitialHintText, VipButtonText, ButtonLocale;
    /// `BuildingRewardAction` and `BuildingSprite` are empty for a status that gives no building.
    std::function<void()> BuildingRewardAction;
    Ref<const Sprite> BuildingSprite;
};

/// Throws `std::out_of_range` for VIP status 0, and for a status that the calendar of daily gifts lacks.
VipRewardPanelData GetParams();

}  // namespace VipRewardService
