#pragma once
#include <functional>

#include "placement/unit_creation_type.h"

class UnitBase;

/// All that the rules of placement ask of the screen.
namespace PlacementWindows {

/// Opens and closes edit mode and the frame of a placement as `Rearranging` says.
void Follow();
/// Whatever is going on there. It stays closed.
void LeaveEditMode();
/// What the cross of the frame does; false while the frame is not open.
bool PressCross();

// ---- over the unit
void ShowRing(const UnitBase& unit);
void HideRing();
void ShowButtons(const UnitBase& unit, UnitCreationType type);
void HideButtons();
/// The placement is over.
void RemoveButtons();
/// A building's first tap may have asked for a second one; a tap elsewhere is not it.
void HideConfirmationUnlessFor(const UnitBase* unit);

// ---- questions and answers
/// To clear the ground under the unit, for bucks.
void OfferClearing();
void AskToRemove(std::function<void()> onConfirm);
/// All that were about this placement.
void DropQuestions();
void OpenStock(int sid);
/// It is full, and one more cell can be bought.
void OpenFullStock();
void CloseStock();
/// The player is about to get a quest's reward.
bool IsRewardWaiting();

}  // namespace PlacementWindows
