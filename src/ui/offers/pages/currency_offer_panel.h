#pragma once
#include "ui/offers/popups/pop_up_panel_base.h"

/// The offer pages V1 to V4, which sell amounts of coins, food and bucks. Each page shows the currencies for which its
/// template has labels.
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
