#pragma once
#include <string>

class MissionStateData;
class QuestStateData;
class Sprite;
struct PersonageDataItem;
struct QuestDataItem;

/// How quests and missions read and look, the same in every window.
namespace QuestLook {

struct Mission {
    const Sprite* Icon = nullptr;  // never null: a mission without a picture has the quest list's icon
    int TipSid = 0;
    std::string Text;
};
Mission Of(const MissionStateData& mission);

std::string TitleOf(const QuestDataItem& quest);
/// The quest's title between the quotation marks of the player's language.
std::string QuotedTitleOf(const QuestDataItem& quest);
/// The character who gives the quest; null when the design data has no such character.
const PersonageDataItem* GiverOf(const QuestDataItem& quest);
/// The quest's first mission that is not done; null when all are.
const MissionStateData* FirstOpenMission(const QuestStateData& quest);

}  // namespace QuestLook
