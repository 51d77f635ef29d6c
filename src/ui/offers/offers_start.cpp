/*
 * Registers the component types that make up the bank, the offer windows, the VIP window and the
 * food video window, then adds two text commands that open the bank or an offer by number. The
 * commands capture nothing, so they depend on no object that lives only as long as this call.
 */
#include "ui/offers/offers_start.h"

#include "engine/app/operations.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/offers/bank/bank_item.h"
#include "ui/offers/bank/bank_v2_panel.h"
#include "ui/offers/bank/navigation_currency_page_scrolling_panel.h"
#include "ui/offers/offer_windows.h"
#include "ui/offers/pages/building_offer_panels.h"
#include "ui/offers/pages/currency_offer_panel.h"
#include "ui/offers/pages/first_payment_items.h"
#include "ui/offers/pages/first_payment_panels.h"
#include "ui/offers/pages/reminder_panels.h"
#include "ui/offers/popups/unit_offer_elements.h"
#include "ui/offers/sale_informer.h"
#include "ui/offers/vip/vip_reward_daily_item.h"
#include "ui/offers/vip/vip_reward_window.h"

void StartOfferWindows() {
    ComponentTypes& types = ComponentTypes::Get();
    // A component type that is added to one of these windows belongs in these lists too.
    types.Register<BankV2Window, BankV2Panel, BankSection, BankItem, NavigationCurrencyPageScrollingPanel>();
    types.Register<PopUpOfferWindow, SaleInformer, UnitStandSetter, UnitSaleDescription, ProductionPanelCraftInfo>();
    types.Register<CurrencyOfferPanel, BuildingOfferPanel, BookerPopupPanel, ProductionBuildingPopupPanel>();
    types.Register<PopUpOfferFirstPayment, FirstPaymentItem, FoodCoinBucksPopupPanel, FoodCoinBucksSubpanel>();
    types.Register<BankSalePopupPanel, PiggyBankPopupPanel>();
    types.Register<VipRewardWindow, VipRewardPanel, VipRewardDailyItem, FoodAdsVideoWindow, FoodAdsVideoPanel>();

    Operations& operations = Operations::Get();
    // `Int(0)` is the first word after the command's name, so `bank 5` passes 5. That is a
    // currency's sid, not the index of a page.
    operations.AddAction("bank SID", [](const Words& words) { WindowManagerHelper::OpenBank(words.Int(0)); });
    operations.AddAction("offer-page ID", [](const Words& words) {
        WindowManager::AddUnique<PopUpOfferWindow>(WindowPriority::High, PopUpOfferWindow::Params(words.Int(0)));
    });
}
