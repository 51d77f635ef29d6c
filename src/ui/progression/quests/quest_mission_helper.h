#pragma once

class MissionStateData;
class Sprite;
struct MissionData;

/// What every screen of quests needs of a mission.
class QuestMissionHelper {
public:
    /// Of what its recipe makes, or else of its first target. Null when it has neither.
    static const Sprite* GetSpriteByMission(const MissionStateData* mission);
    /// Whose tip its icon opens; 0 for none.
    static int GetMissionsTipsSid(const MissionStateData& mission);
    /// Its sid; 0 for none.
    static int FirstTargetOf(const MissionData& mission);
    /// The player hands materials over from the stock.
    static bool IsSubstractionMission(const MissionStateData& mission);
    /// The developers' skip button. It takes nothing from the stock, and closes the viewer with the last mission.
    static void CompletedProcessCallback(int questId, int missionId);
};
