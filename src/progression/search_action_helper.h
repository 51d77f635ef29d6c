#pragma once

class UnitBase;

/// The last steps of a search: they bring the player to what was found.
// TODO: search: the other actions.
namespace SearchActionHelper {

void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unitBase);

}  // namespace SearchActionHelper
