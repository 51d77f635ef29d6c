#include "ui/main/main_dashboard_panel.h"

#include "foundation/lookups/admin_data_helper.h"

Object& MainDashboardPanel::GetAnchorForSid(int sid) const {
    if (!AdminDataHelper::IsMaterialFromInterface(sid)) return *_stock;
    if (AdminDataHelper::IsExperience(sid)) return *_experience;
    if (AdminDataHelper::isBuck(sid)) return *_bucks;
    if (AdminDataHelper::IsCoin(sid)) return *_coins;
    if (AdminDataHelper::IsFood(sid)) return *_food;
    return AdminDataHelper::IsHappiness(sid) ? *_happiness : *_workers;
}

void MainDashboardPanel::Describe(Fields<MainDashboardPanel>& f) {
    f("experience", &MainDashboardPanel::_experience);
    f("workers", &MainDashboardPanel::_workers);
    f("food", &MainDashboardPanel::_food);
    f("coins", &MainDashboardPanel::_coins);
    f("bucks", &MainDashboardPanel::_bucks);
    f("happiness", &MainDashboardPanel::_happiness);
    f("stock", &MainDashboardPanel::_stock);
}
