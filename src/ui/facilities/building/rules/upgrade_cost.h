#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/fields/infrastructure_requirements_panel.h"

class UnitBase;

/// What the next level asks for: the record of the upgrade panel's cost column.
struct UpgradeCostParams {
    struct CityHall {
        int CityHallSid = 0, CityHallLevel = 0;
        std::string CityHallText;
        bool CityHallIsOk = false;
    };
    std::optional<IconFieldPanel::Params> CostParams;  // none at the last level
    bool IsCollapsed = false;                          // it has been paid
    std::optional<InfrastructureRequirementsPanel::Params> InfraParams;
    std::optional<CityHall> CityHallParams;  // zones only
    std::string ProcessTime;
};

/// Works that record out.
namespace UpgradeCostSubService {

/// `searchByInfra` is what the button beside a missing building does.
UpgradeCostParams GetCostParams(const UnitBase& unit, std::function<void()> searchByInfra);

std::vector<ScriptableIntInt> GetReqs(const UnitBase& unit);
/// The price of opening a zone at once.
std::vector<ScriptableIntInt> GetSpecialReqs(const UnitBase& unit);
/// The next level costs bucks.
bool IsDonateStage(const UnitBase& unit);
std::string GetProcessTime(const UnitBase& unit);
/// Without its callbacks.
PurchasingService::ExternalParams PurchasingExternalParams(const UnitBase& unit);

}  // namespace UpgradeCostSubService
