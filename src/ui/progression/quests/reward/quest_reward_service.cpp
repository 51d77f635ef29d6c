/*
 * Turns a quest's design data into the texts, the character and the rewards that its reward window
 * shows. It keeps no state, and a quest without a giver gets an empty sprite name.
 */
#include "ui/progression/quests/reward/quest_reward_service.h"

#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/personage_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "ui/progression/quests/quest_look.h"

QuestRewardData QuestRewardService::GetParams(const QuestDataItem& quest) {
    using PointerHelper::LoadLocale;
    const PersonageDataItem* giver = QuestLook::GiverOf(quest);
    return {.ButtonText = LoadLocale("flash:1498637560378"),
            .TitleText = LoadLocale("flash:1496232151209"),
            .MessageText = fmt::format("{} {}", LoadLocale("flash:1556092906"), QuestLook::QuotedTitleOf(quest)),
            .PersonageSprite = giver ? giver->FullHeight() : "",
            .RewardsData = RewardVisualRepresentation(quest.Reward)};
}

std::vector<RewardElementParam> QuestRewardService::RewardVisualRepresentation(
    const std::vector<ScriptableIntInt>& data) {
    std::vector<RewardElementParam> rewards;
    for (const auto& [sid, amount] : data) {
        const std::string name = IconHelper::GetSpriteName(sid);
        // An empty name skips the lookup. A reward without a sprite is left out, so three rewards
        // of which one has no picture give two entries, in their original order.
        const Sprite* sprite = name.empty() ? nullptr : PointerHelper::LoadSprite(name);
        if (sprite) rewards.push_back({sid, amount, sprite});
    }
    return rewards;
}
