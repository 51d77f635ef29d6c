#pragma once

class UnitBase;

/// The last steps of a search: they bring the player to what was found.
// TODO: search: the other actions, and the help arrow (`IsNeedSetHelpArrow`) while the player help is active.
namespace SearchActionHelper {

void OpenUnitInteractionWindowOnUpgradePanel(UnitBase& unitBase);

}  // namespace SearchActionHelper
