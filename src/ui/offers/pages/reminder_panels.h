#pragma once
#include "ui/offers/popups/pop_up_panel_base.h"

// Offer pages that sell nothing themselves: their button leads to the bank or to the piggy bank.

/// Announces the bank's sale of bucks. For Black Friday the page has a template of its own.
class BankSalePopupPanel : public PopUpPanelBase {
public:
    bool HasEnded() const override;
    void PurchaseButtonAction() override;
    static void Describe(Fields<BankSalePopupPanel>& f) { f.Base<PopUpPanelBase>(); }

private:
    void Fill() override;
};

class PiggyBankPopupPanel : public PopUpPanelBase {
public:
    bool HasEnded() const override;
    Routine LoadDependency() override;
    void PurchaseButtonAction() override;
    static void Describe(Fields<PiggyBankPopupPanel>& f);

private:
    void Fill() override;

    Ref<Image> _zevid;
};
