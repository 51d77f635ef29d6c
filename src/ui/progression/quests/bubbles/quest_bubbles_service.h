#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"

class QuestStateData;

struct BubbleParams {
    enum class ColorPalette { Blue, Yellow };  // for side quests, and for the main line

    int QuestId = 0;
    Ref<const Sprite> IconSprite;
    bool IsMaterial = false;
    bool IsNeedSign = false;  // true for a quest that has come since the panel was first filled
    bool IsNeedCounter = false;
    std::string MissionCount, InformHead, InformDescription;
    ColorPalette Palette = ColorPalette::Blue;
};

/// Works out the bubbles of `QuestBubblesPanel`, and notices which quests have changed since.
class QuestBubblesService {
public:
    std::vector<BubbleParams> UpdateContentData();
    BubbleParams GetParams(const QuestStateData& quest) const;
    bool IsHaveNewQuests() const;
    /// Returns a quest with a mission done since the last call; null for none.
    const QuestStateData* TakeQuestWithNewMissions();

    /// Opens the quest viewer.
    void Press(int questId);
    static void Search(int questId);

private:
    static std::vector<QuestStateData*> ListedQuests();

    std::set<int> _wasShownQuestsId;
    std::map<int, std::map<int, bool>> _currentQuests;  // which missions were done, by quest
    bool _wasFirstStart = false;
};
