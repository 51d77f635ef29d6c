/*
 * Shows how much of a required material is in stock against the amount needed, and sets its look
 * by whether that is enough. With 12 in stock and 20 needed, the two labels read "12" and "/20".
 */
#include "ui/facilities/scouts/mission_house_require_field.h"

#include "economy/stock/stock_manager.h"
#include "foundation/text/object_extensions.h"

void MissionHouseRequireField::Describe(Fields<MissionHouseRequireField>& f) {
    f.Base<MaterialFieldBase>();
    f("require", &MissionHouseRequireField::_materialRequireCount);
    f("look", &MissionHouseRequireField::_initialParams);
    f.Method("OnSearchButton", &MissionHouseRequireField::OnSearchButton);
}

void MissionHouseRequireField::OnCountChanged(int sid) {
    if (sid != Sid()) return;
    SetAmount(ObjectExtensions::Abbreviate(StockManager::Data().Count(sid)));
    SetLook(IsEnough());
    _materialRequireCount->SetText(fmt::format("/{}", BaseParams->Count));
}
