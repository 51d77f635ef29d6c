#pragma once
#include <optional>
#include <vector>

#include "ui/offers/bank/bank_page_services.h"

class DoubleClickEventHandler;
class Label;
class VFX_UiMaskGradientScript;

/// One card of the bank. Only cards that a sale may change have the parts for both looks, plain and on sale.
class BankItem : public Component {
public:
    void Initialize(const BankItemData& data);
    void BuyButtonAction();
    /// Called by a tap on a price in bucks, which buys only with a second tap.
    void CheckBuyButtonAction();
    static void Describe(Fields<BankItem>& f);

private:
    /// The upper (W) and lower (K) colours of the card and of its title's plate.
    struct Style {
        Color BGColorW, BGColorK, TitleColorW, TitleColorK;
        static void Describe(Fields<Style>& f);
    };
    void ApplyStyle(const BankItemData& data);
    void SetStyle(const Style& style);

    Ref<Image> _icon;
    Ref<Label> _title, _amountText, _buttonTextMesh, _newAmountSale, _oldAmountSale, _ribbonText;
    Ref<VFX_UiMaskGradientScript> _backgroundGradient, _titleGradient;
    Ref<Object> _simple, _sale, _label, _ribbon;
    Ref<DoubleClickEventHandler> _donatDoubleClickEventHandler;
    std::vector<Style> _styles;  // of a plain card, and of one on sale
    BankItemData _param;
};

/// One page of the bank: its packs, and beside them a free item, one for a video, or a picture of the banker.
class BankSection : public Component {
public:
    void InitializeByDefault(const std::vector<BankItemData>& data);
    void Initialize(BankBaseService::ActionType actionsType, const std::optional<BankItemData>& itemData);
    static void Describe(Fields<BankSection>& f);

private:
    std::vector<Ref<BankItem>> _currencyItems;
    Ref<BankItem> _watchAddItem, _freeItem;
    Ref<Object> _ordinaryItem;
};
