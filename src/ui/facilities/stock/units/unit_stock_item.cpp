/*
 * Shows a card by switching on the face whose params are set, and passes its button taps to the
 * actions in those params. Cards are used again, so `Initialize` replaces what an earlier use left
 * in `_params`, and `CleanUp` ends the motion and a half-made purchase.
 */
#include "ui/facilities/stock/units/unit_stock_item.h"

#include "engine/ui/label.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/tips/tip_handler.h"

void UnitStockItem::Initialize(UnitStockItemParams params) {
    _params = std::move(params);
    _default->SetActive(_params.DefaultParams.has_value());
    _empty->SetActive(_params.EmptyParams.has_value());
    _locked->SetActive(_params.LockedParams.has_value());
    if (_params.DefaultParams) ShowBuilding(*_params.DefaultParams);
    if (_params.EmptyParams) _emptyTitle->SetText(_params.EmptyParams->Title);
    if (_params.LockedParams) {
        _price->SetText(std::to_string(_params.LockedParams->Price));
        _doubleClickEventHandler->SetPrice(_params.LockedParams->Price);
    }
    // Free cells and the cell for sale have `Sid()` 0 and are not looked up.
    _notification->SetActive(Sid() != 0 && UnitStockSectionService::IsNew(Sid()));
}

void UnitStockItem::ShowBuilding(const UnitStockItemParams::Default& building) {
    ImagePointerHelper::TipInitialize(*_bs, building.Sid, building.Bs);
    _title->SetText(building.Title);
    _level->SetText(building.Description);
    _button->SetText(building.Button);
}

void UnitStockItem::CleanUp() {
    _sequence.Complete();
    // Without params `Sid()` is 0 and the buttons do nothing, even if a tap still reaches the
    // card.
    _params = {};
    if (_doubleClickEventHandler->isClicked) _doubleClickEventHandler->CleanUp();
}

void UnitStockItem::PointOnCard() {
    constexpr float Delay = 0.04f, HopTime = 1.2f, GlowTime = 2;
    // Two runs at once would both drive the alpha of the glow, so an earlier one is ended first.
    _sequence.Complete();
    _glow->SetAlpha(0);
    _glow->GetObject().SetActive(true);
    // The glow rises for 2 s beside the hop of 1.2 s, then fades for 2 s, so all ends after about
    // 4.04 s.
    _sequence = Sequence()
                    .Wait(Delay)
                    .Append(PunchScale(this, {0.08f, 0.15f}, HopTime, {.Vibrato = 1}).Ease(Ease::OutSine))
                    .Join(FadeTo(_glow, 1, GlowTime))
                    .Append(FadeTo(_glow, 0, GlowTime))
                    .Call([this] { _glow->GetObject().SetActive(false); })
                    .EndWith(*this);
}

// Each button of the card calls a copy of its action, since the action may fill the card anew or clean it up.

void UnitStockItem::OnPullButton() {
    if (const auto building = _params.DefaultParams) building->ButtonAction();
}

void UnitStockItem::CheckAvailability() {
    // Only a cell that passes its own check counts the tap towards the confirmation.
    if (_params.LockedParams && _params.LockedParams->CheckAvailability())
        _doubleClickEventHandler->OnPointerClickEvent();
}

void UnitStockItem::OnButtonAction() {
    // For the cell for sale this is the panel's `BuyCell`, whose `Refresh` replaces `_params` of
    // this card during the call.
    if (const auto cell = _params.LockedParams) cell->ButtonAction();
}

void UnitStockItem::Describe(Fields<UnitStockItem>& f) {
    using I = UnitStockItem;
    f("default", &I::_default);
    f("empty", &I::_empty);
    f("locked", &I::_locked);
    f("glow", &I::_glow);
    f("notification", &I::_notification);
    f("bs", &I::_bs);
    f("title", &I::_title);
    f("level", &I::_level);
    f("pullButton", &I::_pullButton);
    f("button", &I::_button);
    f("emptyTitle", &I::_emptyTitle);
    f("price", &I::_price);
    f("confirmation", &I::_doubleClickEventHandler);
    f.Method("OnPullButton", &I::OnPullButton);
    f.Method("CheckAvailability", &I::CheckAvailability);
    f.Method("OnButtonAction", &I::OnButtonAction);
}
