#pragma once
#include <string>
#include <vector>

#include "engine/render/pictures/sprite.h"
#include "gamedata/pairs.h"

/// Works out the overview of the VIP statuses: what each one brings, and the player's progress.
namespace VipPanel {

/// The reward of one day at one VIP status.
struct Line {
    std::string VipDayNumber;
    ScriptableIntInt VipDayReward;
};

struct Status {
    int VipIndex = 0;
    bool MyCurrentVipStatus = false;
    bool OpanedVipFader = false;  // true when the status is above the player's
    std::vector<Line> VipItemLine;
    /// The picture and name of the building that the VIP status gives; empty when it gives none.
    Ref<const Sprite> BeautyShot;
    std::string BonusName;
};

struct Progress {
    std::string VipNumber, ProgressCounter;
    int CurrentValSlider = 0, MaxValSlider = 0;
};

/// All VIP statuses, in the order of the design data.
std::vector<Status> GetParams();
/// How much of the money for the next VIP status the player has spent; at the highest status, how much of the money for
/// that one.
Progress GetProgress();

}  // namespace VipPanel
