#include "ui/offers/pages/first_payment_items.h"

#include <algorithm>
#include <ranges>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/offers/popups/pop_up_panel_base.h"

namespace {

/// Returns the item's first two materials: no item has room for more.
auto ShownMaterials(const FirstPaymentItemData& item) {
    return item.MSid | std::views::take(2);
}

}  // namespace

// ---- what both kinds do

void FirstPaymentItemBase::Initialize(OfferState& offer, std::size_t itemNo) {
    _offerState = &offer;
    _itemNo = itemNo;
    const int id = offer.OriginData.Id;
    _payButtonText->SetText(
        PopUpPanelBase::WithId(Checkout::PriceOn(*_payButtonText, Item().PlatformPriceKey, id), id));
    offer.StateChanged.Unsubscribe(this);
    offer.StateChanged.Subscribe(this, [this](IntervalState) { ShowWhetherSold(); });
    ShowWhetherSold();
    Fill();
}

void FirstPaymentItemBase::ShowWhetherSold() {
    const bool isSold = _offerState->IsSold(_itemNo);
    _payButton->GetObject().SetActive(!isSold);
    _soldOut->GetObject().SetActive(isSold);
}

void FirstPaymentItemBase::PurchaseButtonAction() {
    _checkout.Buy({.ProductKey = Item().PlatformPriceKey,
                   .OfferId = _offerState->OriginData.Id,
                   .Button = _payButton,
                   .OnPaid = [this] { ShowWhetherSold(); },
                   .Goods = [this] { return Goods(); }});
}

void FirstPaymentItemBase::Describe(Fields<FirstPaymentItemBase>& f) {
    f("payButton", &FirstPaymentItemBase::_payButton);
    f("price", &FirstPaymentItemBase::_payButtonText);
    f("soldOut", &FirstPaymentItemBase::_soldOut);
    f.Method("PurchaseButtonAction", &FirstPaymentItemBase::PurchaseButtonAction);
}

// ---- goods with bucks

void FirstPaymentItem::Fill() {
    _payButton->SetInteractable(true);
    _discount->SetText(fmt::format("-{}%", Item().Discount));
    _bucksQnText->SetText(ObjectExtensions::Times(Item().BucksCount));
    ShowLook(_looks.at(std::size_t(_offerState->OriginData.FirstPayment.ViewType)));
    ShowRewards();
}

void FirstPaymentItem::ShowLook(const Look& look) {
    _back->SetSprite(look.Back);
    _incomePanelSprite->SetSprite(look.Back);
    _soldOut->SetSprite(look.SoldOut);
    _divisor->SetColor(look.Divisor);
    for (Label* label : {_rewardUnitText.Get(), _incomePanelTitleText.Get(), _bucksQnText.Get()})
        look.Text.ApplyTo(*label);
    for (const auto& label : _rewardTexts) look.Text.ApplyTo(*label);
}

void FirstPaymentItem::ShowRewards() {
    const auto shown = ShownMaterials(Item());
    const auto building = std::ranges::find_if(shown, AdminDataHelper::IsUnit, &ScriptableIntInt::Key);
    _unitSid = building == shown.end() ? 0 : building->Key;
    for (std::size_t i = 0; i < _rewards.size(); ++i) {
        if (!ShowIfAny(*_rewards[i], _unitSid == 0 && i < shown.size())) continue;
        _rewards[i]->SetSprite(IconHelper::LoadIcon(Item().MSid[i].Key));
        _rewardTexts[i]->SetText(ObjectExtensions::Times(Item().MSid[i].Value));
    }
    _incomePanelSprite->GetObject().SetActive(false);
    if (!ShowIfAny(*_rewardUnit, _unitSid)) return;
    _rewardUnit->SetSprite(IconHelper::LoadSprite(_unitSid));
    _rewardUnitText->SetText(PointerHelper::LoadTitle(_unitSid));
    _incomePanelTitleText->SetText(_rewardUnitText->Text());
    _incomePanel->Initialize(IncomeService(_unitSid).GetParams(false));
}

void FirstPaymentItem::ToggleIncomePanel() {
    Object& panel = _incomePanelSprite->GetObject();
    panel.SetActive(!panel.IsActiveSelf());
}

std::vector<RewardFX::Params> FirstPaymentItem::Goods() const {
    std::vector<RewardFX::Params> icons;
    if (_unitSid != 0)
        icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(_unitSid, *_rewardUnit, true));
    else
        for (const ScriptableIntInt& material : ShownMaterials(Item()))
            icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(material.Key, *_rewards.at(icons.size()), true));
    icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(StockManager::Bucks, *_rewardBuck, true));
    return icons;
}

void FirstPaymentItem::Look::Describe(Fields<Look>& f) {
    f("back", &Look::Back);
    f("soldOut", &Look::SoldOut);
    f("divisor", &Look::Divisor);
    f("text", &Look::Text);
}

void FirstPaymentItem::Describe(Fields<FirstPaymentItem>& f) {
    using I = FirstPaymentItem;
    f.Base<FirstPaymentItemBase>();
    f("looks", &I::_looks);
    f("back", &I::_back);
    f("divisor", &I::_divisor);
    f("rewards", &I::_rewards);
    f("rewardTexts", &I::_rewardTexts);
    f("building", &I::_rewardUnit);
    f("buildingName", &I::_rewardUnitText);
    f("bucks", &I::_rewardBuck);
    f("bucksCount", &I::_bucksQnText);
    f("discount", &I::_discount);
    f("income", &I::_incomePanel);
    f("incomeBack", &I::_incomePanelSprite);
    f("incomeTitle", &I::_incomePanelTitleText);
    f.Method("ToggleIncomePanel", &I::ToggleIncomePanel);
}

// ---- a heap

FoodCoinBucksSubpanel::Currency FoodCoinBucksSubpanel::CurrencyOf(const FirstPaymentItemData& item) {
    const int sid = item.MSid.at(0).Key;
    if (AdminDataHelper::IsCoin(sid)) return Currency::Coins;
    return AdminDataHelper::isBuck(sid) ? Currency::Bucks : Currency::Food;
}

void FoodCoinBucksSubpanel::Fill() {
    static constexpr const char* Heaps[3][3] = {{"QX_Food_Pack_S", "QX_Food_Pack_M", "QX_Food_Pack_L"},
                                                {"Coins_S", "QX_coins_5_0", "QX_coins_7_0"},
                                                {"QX_money_3_0", "QX_money_5_0", "QX_money_6_0"}};
    const char* heap = Heaps[std::size_t(CurrencyOf(Item()))][_itemNo < 3 ? _itemNo : 0];
    PointerHelper::AssignmentSprite(*_iconBig, AtlasPackingTag::IC, heap);
    _iconSmall->SetSprite(IconHelper::LoadIcon(Item().MSid.front().Key));
    _count->SetText(ObjectExtensions::Times(Item().MSid.front().Value));
}

std::vector<RewardFX::Params> FoodCoinBucksSubpanel::Goods() const {
    std::vector<RewardFX::Params> icons;
    for (const ScriptableIntInt& material : ShownMaterials(Item()))
        icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(material.Key, *_iconSmall, true));
    return icons;
}

void FoodCoinBucksSubpanel::Describe(Fields<FoodCoinBucksSubpanel>& f) {
    f.Base<FirstPaymentItemBase>();
    f("iconBig", &FoodCoinBucksSubpanel::_iconBig);
    f("iconSmall", &FoodCoinBucksSubpanel::_iconSmall);
    f("count", &FoodCoinBucksSubpanel::_count);
}
