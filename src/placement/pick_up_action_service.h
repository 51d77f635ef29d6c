#pragma once
#include <functional>

#include "engine/core/geometry.h"
#include "placement/unit_creation_type.h"

class UnitBase;

/// Carries out what the player decides for the unit that is being placed. Takes no payment: the shop does that.
class PickUpActionService {
public:
    /// Confirms the place of the unit. False when the unit cannot stand there. The placement goes on then, and also
    /// while the player still has to buy what the unit's price needs.
    static bool Confirm();
    /// Puts the unit back to where it came from, and ends the placement.
    static void Cancel();
    /// Puts the unit back to where it came from, but goes on with the placement: another unit takes its place.
    static void TakeBack();
    /// Removes the unit from the city, after asking the player.
    static void Remove();
    /// Puts the unit into the stock, or tells the player why not.
    static void StashToStock();
    /// Called when the player leaves the app: closes the offer to clear the ground, or else cancels the placement.
    static void OnApplicationPause();
    /// Called before the world is unloaded: ends the placement and edit mode, without opening another window.
    static void Abandon();

    /// Where the next copy of a decoration is offered: beside `unit` on free land, or at least on land with only trees
    /// and stones. Between houses it is the nearest free place.
    static Int2 FindNextUnitPosition(const UnitBase& unit);

private:
    static void ConfirmFinalAction();
    static bool IsNextCopyWanted(UnitCreationType type, const UnitBase& unit);
    static void CreateNewUnitByContinueState(UnitCreationType type, const UnitBase& unit);
    static void RemoveFinalAction();
    static void DeactivateTimers();
    static void StashToStockFinalAction();
    /// Forgets the unit that was being placed. The placement may go on with another copy.
    static void Inactive(bool stopTimer);
    static void End();
    /// Wraps an action that waits for the player's answer, so that it does nothing once this placement is over.
    static std::function<void()> WhileItLasts(void (*action)());
};
