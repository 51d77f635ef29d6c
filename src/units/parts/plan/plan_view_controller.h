#pragma once

/// Switches the whole city between its pictures and its plan, which the player sees while rearranging it.
namespace PlanViewController {

void SetSchemeForUnits(bool isEnable);
/// True while the city shows its plan, at the longest until another world is loaded.
bool IsSchemeActive();

}  // namespace PlanViewController
