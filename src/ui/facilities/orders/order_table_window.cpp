/*
 * Holds the two pages of the post office and redraws them together whenever orders, stock or
 * language change. The pages rely on this: their buttons change the order table, and the refresh
 * from here brings the board up to date.
 */
#include "ui/facilities/orders/order_table_window.h"

#include "activities/order_table_manager.h"
#include "engine/ui/controls/tab_bar.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/facilities/orders/order_table_grid_panel.h"
#include "ui/facilities/orders/order_table_reward_panel.h"
#include "ui/framework/windows/shows_world.h"
#include "units/units_manager.h"

void OrderTableWindow::Describe(Fields<OrderTableWindow>& f) {
    f.Base<IWindow>();
    f("title", &OrderTableWindow::_title);
    f("tabs", &OrderTableWindow::_tabs);
    f("gridPanel", &OrderTableWindow::_gridPanel);
    f("rewardPanel", &OrderTableWindow::_rewardPanel);
    f("art", &OrderTableWindow::_art);
}

void OrderTableWindow::Initialize(Params*) {
    ShowsWorld(*this, {Shown::Orders, Shown::Stock, Shown::Language}, [this] { Refresh(); });
    // Takes the title from the building where orders are placed: a post office in one world, a pigeon loft in another.
    const Units& houses = UnitsManager::GetMany.ByType(UnitClass::OrderHouseUnit);
    // Without such a building the title is left as it is.
    if (!houses.empty()) _title->SetText(PointerHelper::LoadTitle(houses.front()->UnitData.SId()));
    // Each opening starts on the first page, whichever was open last.
    _tabs->Open(0);
    Refresh();
}

void OrderTableWindow::Refresh() {
    _gridPanel->Initialize();
    _rewardPanel->Initialize();
}

void OrderTableWindow::OnCleanUp() {
    // The reward page has no CleanUp; the countdowns and the watches on the stock belong to the
    // board.
    _gridPanel->CleanUp();
}
