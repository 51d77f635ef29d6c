#pragma once
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"
#include "gamedata/pairs.h"

/// Works out the overview of the VIP statuses: what each one brings, and how far the player has come.
namespace VipPanel {

/// A day's reward at one status.
struct Line {
    std::string VipDayNumber;
    ScriptableIntInt VipDayReward;
};

struct Status {
    int VipIndex = 0;
    bool MyCurrentVipStatus = false;
    bool OpanedVipFader = false;  // it is above the player's
    std::vector<Line> VipItemLine;
    /// Both are empty unless it gives a building.
    Ref<const Sprite> BeautyShot;
    std::string BonusName;
};

struct Progress {
    std::string VipNumber, ProgressCounter;
    int CurrentValSlider = 0, MaxValSlider = 0;
};

/// In the order of the design data.
std::vector<Status> GetParams();
/// Towards the next status; at the last one, towards that one's own amount.
Progress GetProgress();

}  // namespace VipPanel
