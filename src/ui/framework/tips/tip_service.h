#pragma once
#include "ui/framework/tips/tip_panels.h"

/// Works out what the tip of a sid says.
namespace TipService {

TipPanelV2::Params GetParams(int sid);
/// Only the title and the description.
TipPanelV2::Params GetInterfaceParams(int sid);
/// No value for what is no material.
std::optional<CountPanel::Params> GetCountPanelParams(int sid);
TipPanelV2::Params GetParamsByCustomProfile(int sid);

}  // namespace TipService
