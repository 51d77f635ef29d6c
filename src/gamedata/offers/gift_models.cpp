/*
 * Lists the gift models for the caller of GiftModels; a new one must be added here.
 */
#include "gamedata/design_models.h"
#include "gamedata/offers/reward_models.h"

std::vector<DesignModelType> GiftModels() {
    return DesignModelTypes<DailyRewardDataModel, TimeBonusModel, PopupWindowsModel, RewardOnTimerDataModel,
                            GuestRewardDataModel, ReturningPlayerModel, PayWallDataModel>();
}
