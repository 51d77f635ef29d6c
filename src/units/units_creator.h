#pragma once
#include "units/unit_base.h"

/// Stands on the root of every unit's template and names its parts.
class UnitChildReference : public Component {
public:
    Ref<UnitBase> Reference;  // of templates that belong to one kind
    Ref<Object> Child;        // where the unit comes in all others

    static void Describe(Fields<UnitChildReference>& f) {
        f.Base<Component>();
        f("reference", &UnitChildReference::Reference);
        f("child", &UnitChildReference::Child);
    }
};

/// Turns the records of units into objects on the map:
///
///     UnitBase* house = UnitsCreator::CreateNewUnit(UnitData(57), {98, 176});
///
/// Kinds may have a template of their own; all others get the common one. The answer is null for a sid that is no
/// building, and, with a logged line, when something is wrong with its record.
namespace UnitsCreator {

/// For the player to place: it does not take its cells yet. Without a place it stands in the middle of the screen.
UnitBase* CreateNewUnit(UnitData record, Int2 setOnPos);
inline UnitBase* CreateNewUnit(int sid, Int2 setOnPos) {
    return CreateNewUnit(UnitData(sid), setOnPos);
}
/// Where its record says.
UnitBase* CreateUnitBaseOnClone(UnitData record, bool isNeedToBeInGrid);

}  // namespace UnitsCreator
