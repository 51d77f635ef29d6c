#pragma once
#include <functional>

#include "engine/motion/sequence.h"

/// How tutorials and the search lead the player through the building window.

class Image;

enum class BuildingTutorialProcess {
    Upgrade,
    UpgradeBoost,
    Craft,
    CraftBoost,
    UpgradeNotEnoughWorkers,
    CraftNotEnoughWorkers
};

inline auto Names(BuildingTutorialProcess) {
    using enum BuildingTutorialProcess;
    return EnumNames<BuildingTutorialProcess>{{"Upgrade", Upgrade},
                                              {"UpgradeBoost", UpgradeBoost},
                                              {"Craft", Craft},
                                              {"CraftBoost", CraftBoost},
                                              {"UpgradeNotEnoughWorkers", UpgradeNotEnoughWorkers},
                                              {"CraftNotEnoughWorkers", CraftNotEnoughWorkers}};
}

/// What a step asks of the window.
struct BuildingTutorialParams {
    BuildingTutorialProcess TutorialProcess = BuildingTutorialProcess::Upgrade;
    bool IsNeedRealClick = false;      // the allowed button does its own work too, before `Callback`
    std::function<void()> Callback{};  // the player has done it
    int TapFingerDelay = 0;            // seconds
    int CraftNumber = 0;               // of the card to drag
    int CraftMessageDelay = -1;        // seconds until words explain the drag; below 0 never
    int CraftSeconds = 0;              // that the lesson lets the recipe take, for its card to say so; or 0
};

/// A step for drives: the button does its work, and then everything is free again.
BuildingTutorialParams BuildingStepForDrives(BuildingTutorialProcess process);

/// Lets a button throb, and puts the help arrow beside it if that is wanted.
void HighlightBuildingButton(Object& button, bool isNeedSetHelpArrow);

/// Flies a picture to its template's target, as a dragged recipe would.
class DragTutorialAnimation : public Component {
public:
    Sequence Animation(Image& image) const;
    static void Describe(Fields<DragTutorialAnimation>& f);

private:
    Curve _easeCurve;
    float _duration = 1;
    Vec2 _target{0, 0};
};
