#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/progression/rewards/icon_quest_reward.h"

struct QuestDataItem;

struct QuestRewardData {
    std::string ButtonText, TitleText, MessageText;
    std::string PersonageSprite;  // "" for nobody
    std::vector<RewardElementParam> RewardsData;
};

namespace QuestRewardService {

QuestRewardData GetParams(const QuestDataItem& quest);
/// Those of the quest's rewards that have a picture.
std::vector<RewardElementParam> RewardVisualRepresentation(const std::vector<ScriptableIntInt>& data);

}  // namespace QuestRewardService
