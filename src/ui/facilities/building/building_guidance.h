#pragma once
#include <functional>

#include "engine/motion/sequence.h"

/// How tutorials and "Find" buttons lead the player through the building window.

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

struct BuildingTutorialParams {
    BuildingTutorialProcess TutorialProcess = BuildingTutorialProcess::Upgrade;
    bool IsNeedRealClick = false;      // true when the allowed button does its own work too, before `Callback`
    std::function<void()> Callback{};  // called when the player has done what the step asks for
    int TapFingerDelay = 0;            // seconds
    int CraftNumber = 0;               // the place of the recipe card to drag, from 0
    int CraftMessageDelay = -1;        // seconds until words explain the drag; below 0 never
    int CraftSeconds = 0;              // how long the card says that the recipe takes; 0 for its usual time
};

/// Makes a tutorial's step for test scripts: the button that the step allows does its usual work, and then everything
/// can be tapped again.
BuildingTutorialParams BuildingStepForDrives(BuildingTutorialProcess process);

/// Makes a button throb, and puts the help arrow beside it if `isNeedSetHelpArrow`.
void HighlightBuildingButton(Object& button, bool isNeedSetHelpArrow);

/// Shows how to drag a recipe: the recipe's picture flies to the point that the template sets.
class DragTutorialAnimation : public Component {
public:
    Sequence Animation(Image& image) const;
    static void Describe(Fields<DragTutorialAnimation>& f);

private:
    Curve _easeCurve;
    float _duration = 1;
    Vec2 _target{0, 0};
};
