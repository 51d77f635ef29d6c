#include "units/unit_activity.h"

// TODO: production, construction and taps on buildings: make the activity and the action of each type.
std::unique_ptr<IActivity> MakeActivity(ActivityType, UnitBase&) {
    return nullptr;
}
std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType, UnitBase&) {
    return nullptr;
}
