/*
 * Sells the clearing of the ground under a building and runs the panel that offers it. The service
 * keeps no state: price, texts and purchase are worked out anew from the units that `GridManager`
 * has buffered, so the buffer must stay filled as long as the offer stands. The panel's
 * `_isOffering` guards the purchase, the refresh and the hiding. Each way out ends in
 * `DefaultReset`, which empties the buffer.
 */
#include "ui/build/placement/cleaning_territory_panel.h"

#include <utility>

#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "placement/pick_up_manager.h"
#include "shop/shop_manager.h"
#include "ui/framework/dialog/simple_dialog_panel.h"
#include "ui/framework/windows/purpose.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/activities/cleaning_territory_help_service.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

namespace {
std::vector<Ref<UnitBase>> UnitsInTheWay() {
    // Makes a list of its own, so that the units can be cleared without walking the manager's
    // buffer.
    const std::vector<UnitBase*> units = GridManager::ResourcedUnitsBuffer();
    return {units.begin(), units.end()};
}
}  // namespace

int CleaningTerritoryService::GetPrice() {
    return CleaningTerritoryHelpService::GetPriceForClearUnits(UnitsInTheWay());
}

CleaningTerritoryService::Params CleaningTerritoryService::GetParams() {
    using PointerHelper::LoadLocale;
    return {.PriceText = LoadLocale("flash:1550054734") + " " + ObjectExtensions::Abbreviate(GetPrice(), 4),
            .TitleText = LoadLocale("flash:1562157072"),
            .DescriptionText = LoadLocale("flash:1562157660")};
}

bool CleaningTerritoryService::BuyAction() {
    const int price = GetPrice();
    const Transaction payment{.Materials = {{StockManager::Bucks, price}},
                              .TransactionContext = {{.EventType = EventType::DonateTerritoryClear}}};
    const auto& building = ShopManager::CostDictionary();
    // Without a building's cost, or with one that asks no bucks, only the clearing counts.
    const int* bucksToCome = building ? building->Find(StockManager::Bucks) : nullptr;
    // Added in 64 bits, since two large prices could overflow an `int`. If the clearing costs 30
    // and the building 100, the player must own 130, though only 30 are taken here.
    const int sum = Saturated(std::int64_t(price) + (bucksToCome ? *bucksToCome : 0));
    // A price of 0 needs neither check nor payment. Otherwise the payment is tried only after the
    // check has passed, and the bank opens if either fails.
    if (price > 0 &&
        !(StockManager::Check().IsEnough(StockManager::Bucks, sum) && StockManager::Transaction().Remove(payment))) {
        WindowManagerHelper::OpenBank(StockManager::Bucks);
        return false;
    }
    // The order matters: `UnitsInTheWay` reads the buffer, so it may be emptied only after the
    // units are cleared. The building's place is checked last, on the cleared ground.
    CleaningTerritoryHelpService::ClearResource(UnitsInTheWay());
    GridManager::ClearResourcedUnitsBuffer();
    PickUpManager::CheckUnitSquare();
    return true;
}

// ---- the offer

void CleaningTerritoryPanel::Initialize() {
    GetObject().SetActive(true);
    _isOffering = true;
    const CleaningTerritoryService::Params params = CleaningTerritoryService::GetParams();
    ShowPrice();
    _title->SetText(params.TitleText);
    _description->SetText(params.DescriptionText);
    _bucksIcon->SetSprite(IconHelper::LoadIcon(StockManager::Bucks));
    _dialogPanel->Show();
}

void CleaningTerritoryPanel::Refresh() {
    if (!_isOffering) return;
    // Once the place can be confirmed, there is nothing left to sell.
    if (PickUpManager::IsCanBeConfirmed()) return HideAnimation();
    ShowPrice();
}

void CleaningTerritoryPanel::ShowPrice() {
    Purpose::SayPrice(GetObject(), CleaningTerritoryService::GetPrice());
    _textMeshPrice->SetText(CleaningTerritoryService::GetParams().PriceText);
}

void CleaningTerritoryPanel::BuyButtonAction() {
    if (_isOffering && CleaningTerritoryService::BuyAction()) HideAnimation();
}

void CleaningTerritoryPanel::HideAnimation() {
    // Ends the offer at the first call. Later calls return here, so the dialog is not hidden twice
    // while it fades out.
    if (!std::exchange(_isOffering, false)) return;
    _dialogPanel->Hide([this] { DefaultReset(); });
}

void CleaningTerritoryPanel::DefaultReset() {
    // Also reached directly when the window is cleaned up, with or without an open offer, so it
    // can't rely on `HideAnimation` having run.
    _isOffering = false;
    GetObject().SetActive(false);
    _textMeshPrice->SetText("");
    GridManager::ClearResourcedUnitsBuffer();
}

void CleaningTerritoryPanel::Describe(Fields<CleaningTerritoryPanel>& f) {
    using P = CleaningTerritoryPanel;
    f("bucksIcon", &P::_bucksIcon);
    f("price", &P::_textMeshPrice);
    f("title", &P::_title);
    f("description", &P::_description);
    f("dialogPanel", &P::_dialogPanel);
    f.Method("BuyButtonAction", &P::BuyButtonAction);
}
