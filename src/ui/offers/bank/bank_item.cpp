/*
 * Fills the bank's cards and pages from `BankItemData` and answers taps on the cards.
 * `BankItem::Initialize` keeps a copy of the data, which both tap methods read later, so it has to
 * run before them. `CheckBuyButtonAction` checks the stock of bucks and then leaves the tap to the
 * double-click handler, while `BuyButtonAction` runs the actions that came with the data.
 * `BankSection` spreads the data over its cards and chooses what stands beside the packs.
 */
#include "ui/offers/bank/bank_item.h"

#include "economy/stock/stock_manager.h"
#include "engine/ui/label.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/ornaments/ui_mask_gradient.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/ui_system.h"
#include "ui/main/main_dashboard_panel.h"

// ---- a card

void BankItem::Initialize(const BankItemData& data) {
    _param = data;
    if (data.Icon) _icon->SetSprite(data.Icon.Get());
    _amountText->SetText(data.Amount);
    // A product key means that the button's text comes from the checkout. Without one `ButtonText`
    // is shown as it is, such as the "30" of a food pack that costs 30 bucks.
    _buttonTextMesh->SetText(
        data.ProductKey.empty() ? data.ButtonText : Checkout::PriceOn(*_buttonTextMesh, data.ProductKey, data.OfferId));
    _title->SetText(data.Title);
    // Only data with a price in bucks touches the handler, so other cards can do without one.
    if (data.Price) _donatDoubleClickEventHandler->SetPrice(*data.Price);
    // `_sale` stands for the whole set of sale parts: `ApplyStyle` uses the others unchecked, so a
    // card that has this one needs them all.
    if (_sale) ApplyStyle(data);
}

void BankItem::ApplyStyle(const BankItemData& data) {
    _newAmountSale->SetText(data.Amount);
    _oldAmountSale->SetText(data.OldAmount);
    // An empty old amount hides its label, as for a sale with nothing to compare.
    _oldAmountSale->GetObject().SetActive(!data.OldAmount.empty());
    _ribbonText->SetText(data.Discount);
    _simple->SetActive(!data.IsSale);
    for (Object* part : {_sale.Get(), _label.Get(), _ribbon.Get()}) part->SetActive(data.IsSale);
    // The flag serves as the index: false takes style 0, true style 1. `at` throws if the layout
    // gives fewer styles.
    SetStyle(_styles.at(data.IsSale));
}

void BankItem::SetStyle(const Style& style) {
    const auto give = [](VFX_UiMaskGradientScript& plate, Color upper, Color lower) {
        plate.Parameters.ColorW = upper;
        plate.Parameters.ColorK = lower;
        // The plate is initialized after both colours are set, so that it works with the new ones.
        plate.Initialize();
    };
    give(*_backgroundGradient, style.BGColorW, style.BGColorK);
    give(*_titleGradient, style.TitleColorW, style.TitleColorK);
}

void BankItem::BuyButtonAction() {
    const BankItemData data = _param;  // copied, since either step may fill the card anew
    // The flight starts from the card's icon, so it comes before the purchase, while the icon
    // still belongs to this pack.
    if (data.FlyReward) data.FlyReward(*_icon);
    if (data.BuyButtonAction) data.BuyButtonAction();
}

void BankItem::CheckBuyButtonAction() {
    // A missing price is checked as 0.
    if (StockManager::Check().IsEnough(StockManager::Bucks, _param.Price.value_or(0)))
        _donatDoubleClickEventHandler->OnPointerClickEvent();
    else
        UISystem::MainDashboardPanel()->LimitAnimation(CurrencyType::Dollars);
}

void BankItem::Style::Describe(Fields<Style>& f) {
    f("backW", &Style::BGColorW);
    f("backK", &Style::BGColorK);
    f("titleW", &Style::TitleColorW);
    f("titleK", &Style::TitleColorK);
}

// Some keys differ from the names of their members, such as "saleTitle" for `_label` and
// "secondTap" for the double-click handler. A change of a key has to be made in the layout too.
void BankItem::Describe(Fields<BankItem>& f) {
    using I = BankItem;
    f("icon", &I::_icon);
    f("title", &I::_title);
    f("amount", &I::_amountText);
    f("buttonText", &I::_buttonTextMesh);
    f("newAmount", &I::_newAmountSale);
    f("oldAmount", &I::_oldAmountSale);
    f("ribbonText", &I::_ribbonText);
    f("backgroundGradient", &I::_backgroundGradient);
    f("titleGradient", &I::_titleGradient);
    f("simple", &I::_simple);
    f("sale", &I::_sale);
    f("saleTitle", &I::_label);
    f("ribbon", &I::_ribbon);
    f("secondTap", &I::_donatDoubleClickEventHandler);
    f("styles", &I::_styles);
    f.Method("BuyButtonAction", &I::BuyButtonAction);
    f.Method("CheckBuyButtonAction", &I::CheckBuyButtonAction);
}

// ---- a page

void BankSection::InitializeByDefault(const std::vector<BankItemData>& data) {
    FillSlots(_currencyItems, data, &BankItemData::Amount);
}

void BankSection::Initialize(BankBaseService::ActionType actionsType, const std::optional<BankItemData>& itemData) {
    using enum CurrencyWatchAddDataItem::Type;
    // A card is filled only if there is data and the type fits, so `itemData` is never read while
    // empty. For `RewardedVideo` with data, only the video card is filled.
    if (ShowIfAny(*_freeItem, itemData && actionsType == Free)) _freeItem->Initialize(*itemData);
    if (ShowIfAny(*_watchAddItem, itemData && actionsType == RewardedVideo)) _watchAddItem->Initialize(*itemData);
    // This depends on the type alone: a type other than `None` hides the picture even without
    // data.
    _ordinaryItem->SetActive(actionsType == None);
}

void BankSection::Describe(Fields<BankSection>& f) {
    f("packs", &BankSection::_currencyItems);
    f("video", &BankSection::_watchAddItem);
    f("free", &BankSection::_freeItem);
    f("ordinary", &BankSection::_ordinaryItem);
}
