#pragma once
#include "units/unit_base.h"

/// Names the parts of a unit's template, on the template's root.
class UnitChildReference : public Component {
public:
    Ref<UnitBase> Reference;  // the unit, in a template that belongs to one kind
    Ref<Object> Child;        // the object that gets the unit, in all other templates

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
/// A kind may have a template of its own; all others share a common one. The functions return null for a sid that is no
/// building, and, with a logged line, when something is wrong with the unit's record.
namespace UnitsCreator {

/// Makes a unit for the player to place, which takes no cells yet; without a place, in the middle of the screen.
UnitBase* CreateNewUnit(UnitData record, Int2 setOnPos);
inline UnitBase* CreateNewUnit(int sid, Int2 setOnPos) {
    return CreateNewUnit(UnitData(sid), setOnPos);
}
/// Makes a unit where its record says; with `isNeedToBeInGrid` it takes its cells at once.
UnitBase* CreateUnitBaseOnClone(UnitData record, bool isNeedToBeInGrid);

}  // namespace UnitsCreator
