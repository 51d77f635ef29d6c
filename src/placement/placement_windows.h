#pragma once
#include <functional>

#include "placement/unit_creation_type.h"

class UnitBase;

/// The windows, buttons and questions for placing a building.
namespace PlacementWindows {

/// Opens and closes the windows of edit mode and of a placement, to match what the player is doing (`Rearranging`).
void Follow();
/// Closes edit mode, whatever the player is doing there, and drops its window if that still waits to open.
void LeaveEditMode();
/// Acts as if the player had pressed the cross in the placement's window. False while that window is not open.
bool PressCross();

// ---- over the unit
void ShowRing(const UnitBase& unit);
void HideRing();
void ShowButtons(const UnitBase& unit, UnitCreationType type);
void HideButtons();
/// Removes the buttons around the unit when its placement is over.
void RemoveButtons();
/// Hides the bubble that waits for a second tap to confirm a collection, unless it belongs to `unit`.
void HideConfirmationUnlessFor(const UnitBase* unit);

// ---- questions and answers
/// Offers to clear the ground under the unit, for bucks.
void OfferClearing();
void AskToRemove(std::function<void()> onConfirm);
void DropQuestions();
void OpenStock(int sid);
/// Called when a unit finds no room in the stock: opens the stock, and points at the storage cell that can be bought
/// next.
void OpenFullStock();
void CloseStock();
/// True when the player is about to get a quest's reward.
bool IsRewardWaiting();

}  // namespace PlacementWindows
