#pragma once

/// Switches the whole city between its usual look and its plan, in which buildings are coloured diamonds. The player
/// sees the plan while rearranging the city.
namespace PlanViewController {

void SetSchemeForUnits(bool isEnable);
/// True while the city is shown as a plan, at the latest until another world is loaded.
bool IsSchemeActive();

}  // namespace PlanViewController
