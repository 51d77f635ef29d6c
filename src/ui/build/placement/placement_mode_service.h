#pragma once
#include "placement/unit_creation_type.h"

class UnitBase;

/// Decides which buttons a unit gets while it is placed.
namespace PlacementModeService {

struct Interactivity {
    bool Confirmatory = false;
    bool Cumulative = false;  // true when the unit may go into the stock
    bool Rotatable = false, Removable = false;
};
Interactivity InteractivityState(UnitCreationType type, const UnitBase& unit);

}  // namespace PlacementModeService
