#pragma once
#include "ui/offers/popups/pop_up_panel_base.h"

/// The offer pages V1 to V4, which sell coins, food and bucks: the currencies for which a page's template has labels.
class CurrencyOfferPanel : public PopUpPanelBase {
public:
    static void Describe(Fields<CurrencyOfferPanel>& f);

private:
    void Fill() override;
    std::vector<RewardFX::Params> Goods() override;
    void ShowAmount(const Ref<Label>& label, bool (*isCurrency)(int)) const;

    Ref<Image> _coin, _food, _bucks;
    Ref<Label> _coinsCount, _foodCount, _bucksCount, _discount;
};
