#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"

class UnitBase;

/// What a building's next level costs: the data of the upgrade panel's cost column.
struct UpgradeCostParams {
    struct CityHall {
        int CityHallSid = 0, CityHallLevel = 0;
        std::string CityHallText;
        bool CityHallIsOk = false;
    };
    std::optional<IconFieldPanel::Params> CostParams;  // none at the last level
    bool IsCollapsed = false;                          // true once the level has been paid for
    std::optional<InfrastructureRequirementsPanel::Params> InfraParams;
    std::optional<CityHall> CityHallParams;  // only for zones
    std::string ProcessTime;
};

namespace UpgradeCostSubService {

/// What the upgrade panel's cost column shows. `searchByInfra` is what the button beside a missing building does.
UpgradeCostParams GetCostParams(const UnitBase& unit, std::function<void()> searchByInfra);

std::vector<ScriptableIntInt> GetReqs(const UnitBase& unit);
/// The price of opening a zone of land at once.
std::vector<ScriptableIntInt> GetSpecialReqs(const UnitBase& unit);
/// True when the next level costs bucks.
bool IsDonateStage(const UnitBase& unit);
std::string GetProcessTime(const UnitBase& unit);
/// The request to buy what the player lacks for a building's next level. The caller adds the callbacks.
PurchasingService::ExternalParams PurchasingExternalParams(const UnitBase& unit);

}  // namespace UpgradeCostSubService
