#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"

class QuestStateData;

struct BubbleParams {
    enum class ColorPalette { Blue, Yellow };  // beside the main line, and on it

    int QuestId = 0;
    Ref<const Sprite> IconSprite;
    bool IsMaterial = false;
    bool IsNeedSign = false;  // it has come since the panel was first filled
    bool IsNeedCounter = false;
    std::string MissionCount, InformHead, InformDescription;
    ColorPalette Palette = ColorPalette::Blue;
};

/// Works out the bubbles of `QuestBubblesPanel`, and notices what has changed since.
class QuestBubblesService {
public:
    std::vector<BubbleParams> UpdateContentData();
    BubbleParams GetParams(const QuestStateData& quest) const;
    bool IsHaveNewQuests() const;
    /// A quest of which a mission has been done since it was last answered; null when there is none.
    const QuestStateData* TakeQuestWithNewMissions();

    /// Opens the viewer.
    void Press(int questId);
    static void Search(int questId);

private:
    static std::vector<QuestStateData*> ListedQuests();

    std::set<int> _wasShownQuestsId;
    std::map<int, std::map<int, bool>> _currentQuests;  // which missions were done, by quest
    bool _wasFirstStart = false;
};
