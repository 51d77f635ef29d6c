#include "ui/offers/pages/reminder_panels.h"

#include "economy/stock/stock_manager.h"
#include "monetisation/offer_manager.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/offers/sale_informer.h"

// ---- the sale

void BankSalePopupPanel::Fill() {
    const Ref<BankState> sale = OfferManager::Bank().Sales().Bucks;
    _saleInformer->InitializeTimer(sale ? sale->SecondsLeft() : 0);
    if (sale) sale->SaveData.SetReviewed(true);  // so that the page does not open by itself again
}

bool BankSalePopupPanel::HasEnded() const {
    const Ref<BankState> sale = OfferManager::Bank().Sales().Bucks;
    return !sale || sale->OriginData.Id != PopUpId;
}

void BankSalePopupPanel::PurchaseButtonAction() {
    CloseWindow();
    WindowManagerHelper::OpenBank(StockManager::Bucks);
}

// ---- the piggy bank

Routine PiggyBankPopupPanel::LoadDependency() {
    return LoadInto(_zevid, PersonageSeasonService::TryGetPersonage("Zevid_Confident"));
}

void PiggyBankPopupPanel::Fill() {
    const PiggyBankState* pig = OfferManager::PiggyBank().ActivePiggyBank();
    _saleInformer->InitializeTimer(pig ? pig->SecondsLeft() : 0);
}

bool PiggyBankPopupPanel::HasEnded() const {
    return !OfferManager::PiggyBank().CurrentPiggyBank();
}

void PiggyBankPopupPanel::PurchaseButtonAction() {
    CloseWindow();
    WindowManager::AddQueue<NavigationWindow>(WindowPriority::High,
                                              NavigationWindow::Params(SidePanelService::Sections::PiggyBank, 0));
}

void PiggyBankPopupPanel::Describe(Fields<PiggyBankPopupPanel>& f) {
    f.Base<PopUpPanelBase>();
    f("zevid", &PiggyBankPopupPanel::_zevid);
}
