#pragma once
#include <functional>

#include "engine/core/geometry.h"
#include "placement/unit_creation_type.h"

class UnitBase;

/// Carries out what the player decides for the unit that is being placed. It charges nothing: the shop does.
class PickUpActionService {
public:
    /// False when the place is refused; the placement goes on then, and while the shop waits for its price.
    static bool Confirm();
    /// The unit goes back to where it came from, and the placement is over.
    static void Cancel();
    /// Only the unit goes back: another one takes its place.
    static void TakeBack();
    /// Asks first.
    static void Remove();
    /// Tells the player when it cannot be.
    static void StashToStock();
    /// The app is left: closes the offer to clear the ground, or else cancels the placement.
    static void OnApplicationPause();
    /// The world is about to go: ends the placement and edit mode, without another window.
    static void Abandon();

    /// Where the next copy of a decoration is offered: beside this one on free land, or at least on trees and stones.
    /// Between houses it is the nearest free place.
    static Int2 FindNextUnitPosition(const UnitBase& unit);

private:
    static void ConfirmFinalAction();
    static bool IsNextCopyWanted(UnitCreationType type, const UnitBase& unit);
    static void CreateNewUnitByContinueState(UnitCreationType type, const UnitBase& unit);
    static void RemoveFinalAction();
    static void DeactivateTimers();
    static void StashToStockFinalAction();
    /// No unit is in the player's hand any more. The next copy may follow.
    static void Inactive(bool stopTimer);
    static void End();
    /// For an answer that comes later: it counts only while this placement lasts.
    static std::function<void()> WhileItLasts(void (*action)());
};
