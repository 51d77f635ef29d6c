#pragma once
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

/// Of the first warehouses of each kind, the lowest that can still grow; null when there is none.
UnitBase* FindStoreToUpgrade();

}  // namespace CrowdedWarehouseService
