#pragma once

/// Switches the whole city between its pictures and its plan, which the player sees while rearranging it.
namespace PlanViewController {

void SetSchemeForUnits(bool isEnable);
/// It ends with the world.
bool IsSchemeActive();

}  // namespace PlanViewController
