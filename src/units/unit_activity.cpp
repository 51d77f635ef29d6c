#include "units/unit_activity.h"

std::unique_ptr<IActivity> MakeActivity(ActivityType, UnitBase&) {
    return nullptr;
}
std::unique_ptr<UnitActionBase> MakeUnitAction(UnitActionType, UnitBase&) {
    return nullptr;
}
