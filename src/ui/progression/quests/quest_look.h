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
    const Sprite* Icon = nullptr;  // never null: a goal without a picture shows the list of quests
    int TipSid = 0;
    std::string Text;
};
Mission Of(const MissionStateData& mission);

std::string TitleOf(const QuestDataItem& quest);
/// Between the quotation marks of the player's language.
std::string QuotedTitleOf(const QuestDataItem& quest);
/// Who asks for it; null when the design does not know him.
const PersonageDataItem* GiverOf(const QuestDataItem& quest);
/// Null when all are done.
const MissionStateData* FirstOpenMission(const QuestStateData& quest);

}  // namespace QuestLook
