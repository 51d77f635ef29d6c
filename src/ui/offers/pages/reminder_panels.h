#pragma once
#include "ui/offers/popups/pop_up_panel_base.h"

// Pages that sell nothing themselves: their button leads to where it is sold.

/// Tells of the sale of bucks. Black Friday is another template for it.
class BankSalePopupPanel : public PopUpPanelBase {
public:
    bool HasEnded() const override;
    void PurchaseButtonAction() override;
    static void Describe(Fields<BankSalePopupPanel>& f) { f.Base<PopUpPanelBase>(); }

private:
    void Fill() override;
};

/// Tells of the piggy bank.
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
