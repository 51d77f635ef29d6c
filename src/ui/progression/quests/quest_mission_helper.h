#pragma once

class MissionStateData;
class Sprite;
struct MissionData;

/// What every window of quests needs to know about a mission.
class QuestMissionHelper {
public:
    /// The picture of what the mission's recipe makes, or else of its first target; null when it has neither.
    static const Sprite* GetSpriteByMission(const MissionStateData* mission);
    /// The material or building whose tip opens at the mission's icon, as its sid; 0 for no tip.
    static int GetMissionsTipsSid(const MissionStateData& mission);
    /// The sid of the mission's first target; 0 for none.
    static int FirstTargetOf(const MissionData& mission);
    /// Whether the player hands over materials from the stock for the mission.
    static bool IsSubstractionMission(const MissionStateData& mission);
    /// Skips a mission for developers: takes nothing from the stock, and closes the quest viewer after the last one.
    static void CompletedProcessCallback(int questId, int missionId);
};
