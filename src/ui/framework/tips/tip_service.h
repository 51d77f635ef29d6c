#pragma once
#include "ui/framework/tips/tip_panels.h"

/// Works out what the tip of a material, a kind of building or a part of the profile says.
namespace TipService {

TipPanelV2::Params GetParams(int sid);
/// Only the title and the description of a tip, for icons of the main screen.
TipPanelV2::Params GetInterfaceParams(int sid);
/// How much of a material the player has; no value for other sids.
std::optional<CountPanel::Params> GetCountPanelParams(int sid);
TipPanelV2::Params GetParamsByCustomProfile(int sid);

}  // namespace TipService
