#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/framework/fields/material_field.h"

class UnitBase;
struct CrowdedWarehouseParams;

/// Works out what the dialog of the full warehouse says and offers.
namespace CrowdedWarehouseService {

struct Params {
    std::vector<MaterialFieldBase::Params> IconFieldParams;
    std::string Title, TextDescription, BuildButtonText, UpgradeButtonText, SellButtonText;
};
Params GetParams(const CrowdedWarehouseParams& request);

/// The warehouse to upgrade: of those that have a next level, the one of the lowest level, preferably one that is not
/// being upgraded; null when there is none.
UnitBase* FindStoreToUpgrade();
/// Returns what leads the player to another warehouse: in the stock, or else in the shop. Null when they have all that
/// they may have.
std::function<void()> WayToAnother();

}  // namespace CrowdedWarehouseService
