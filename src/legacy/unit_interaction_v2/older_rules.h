#pragma once
#include "ui/facilities/building/rules/craft_service.h"
#include "ui/facilities/building/rules/info_service.h"
#include "ui/facilities/building/rules/unit_service.h"
#include "ui/facilities/building/rules/upgrade_service.h"

/// What the older building window shows differently from the current one. The functions change the records that the
/// current window's services return.

namespace UnitInteractionV2SideService {
UnitInteractionV3UnitService::Params GetParams(const UnitBase& unit);
}
namespace UnitInteractionV2TitleService {
UnitInteractionV3TitleService::Params GetParams(const UnitBase& unit);
}
namespace UnitInteractionV2InfoService {
UnitInteractionV3InfoService::Params GetParams(const UnitInteractionV3InfoService& service);
}
namespace UnitInteractionV2CraftService {
std::optional<UnitInteractionV3CraftService::Params> GetParams(UnitInteractionV3CraftService& service);
}
namespace UnitInteractionV2UpgradeService {
UnitInteractionV3UpgradeService::Params GetParams(UnitInteractionV3UpgradeService& service);
}
