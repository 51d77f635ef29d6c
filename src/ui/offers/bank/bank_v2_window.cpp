/*
 * Turns a currency's sid into the page on which the bank opens, and passes each step of the
 * window's life on to the panel.
 */
#include "ui/offers/bank/bank_v2_window.h"

#include "foundation/lookups/admin_data_helper.h"
#include "ui/offers/bank/bank_v2_panel.h"

BankV2WindowParams::BankV2WindowParams(int sid)
    : Page(AdminDataHelper::isBuck(sid)   ? BankPage::Bucks
           : AdminDataHelper::IsFood(sid) ? BankPage::Food
                                          : BankPage::Coins) {}

void BankV2Window::InitialInitialize() {
    _bankPanel->InitialInitialize();
}

void BankV2Window::Initialize(Params* params) {
    // The panel's `CleanUp` leaves the block as it is, so a bank closed while waiting for goods
    // would otherwise open again without taking taps.
    _bankPanel->SetBlocked(false);
    Reinitialize(params);
}

void BankV2Window::Reinitialize(Params* params) {
    _bankPanel->SetParams({params ? params->Page : BankPage::Coins});
    _bankPanel->Reinitialize();
}

void BankV2Window::OnCleanUp() {
    _bankPanel->CleanUp();
}

void BankV2Window::Describe(Fields<BankV2Window>& f) {
    f.Base<IWindow>();
    f("bankPanel", &BankV2Window::_bankPanel);
    f("art", &BankV2Window::_art);
}
