/*
 * Draws the buy panel's rows and its buy-everything button, and passes their taps to the actions
 * that PurchasingService put into the params. Buying takes two steps: the CheckAvailability method
 * hands a tap to the double-click handler, and the ButtonAction method makes the purchase. Both
 * steps ask whether the player can pay, since the stock may change between them. Initialize
 * refills an element for new params, and CleanUp or Clear drops its actions and any half-made
 * confirmation.
 */
#include "ui/facilities/purchase/purchasing_elements.h"

#include "economy/stock/stock_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/tips/tip_handler.h"

namespace {
/// Counts a tap on a button with a price, if the player can pay. The second tap buys; when the price is 0, the first.
void AskToConfirm(DoubleClickEventHandler& handler, const std::function<bool()>& isAvailable, int price) {
    if (!isAvailable || !isAvailable()) return;
    // A price of 0 marks the first tap as already made, so this one counts as the second. With
    // another price, `|=` keeps whatever was there.
    handler.isClicked |= price == 0;
    handler.OnPointerClickEvent();
}

/// Buys if the player can pay. `buy` is a copy, since a purchase refills the row or button that holds the original.
void BuyIfAvailable(const std::function<bool()>& isAvailable, std::function<void()> buy) {
    // `buy` is tested first: an element that was cleaned up has both functions empty, and calling
    // an empty `isAvailable` would throw.
    if (buy && isAvailable()) buy();
}
}  // namespace

// ---- one material

void PurchasingItemElement::Initialize(PurchasingService::PurchaseItemParam params) {
    // From here on only `_params` may be read, since `params` has been moved from.
    _params = std::move(params);
    ImagePointerHelper::TipInitialize(*_previewImage, _params.Sid, _params.PreviewSprite);
    _titleTextMesh->SetText(PointerHelper::LoadTitle(_params.Sid));
    _amountTextMesh->SetText(_params.AmountText);
    _buttonTextMesh->SetText(_params.IsNotEnough ? std::to_string(_params.Price) : "");
    _doubleClickEventHandler->SetPrice(_params.Price);
    _buttonIcon->SetSprite(IconHelper::LoadIcon(StockManager::Bucks));
    // The search button needs both a shortage and somewhere to search; a row whose material is
    // already there shows the mark instead of the buttons.
    _loop->SetActive(_params.IsNotEnough && _params.SearchAction);
    _button->SetActive(_params.IsNotEnough);
    _mark->SetActive(!_params.IsNotEnough);
}

void PurchasingItemElement::CleanUp() {
    _params = {};
    // A first tap still waiting for its second must not carry over to the next material shown in
    // this row.
    if (_doubleClickEventHandler->isClicked) _doubleClickEventHandler->CleanUp();
}

void PurchasingItemElement::SearchButtonAction() {
    // Runs a copy, because a search can close the window and clear `_params` while the action is
    // still running.
    if (const auto search = _params.SearchAction) search();
}
void PurchasingItemElement::SinglePurchasingCheckAvailability() {
    AskToConfirm(*_doubleClickEventHandler, _params.BuyCheckAvailability, _params.Price);
}
void PurchasingItemElement::SinglePurchasingButtonAction() {
    BuyIfAvailable(_params.BuyCheckAvailability, _params.BuyAction);
}

void PurchasingItemElement::Describe(Fields<PurchasingItemElement>& f) {
    using E = PurchasingItemElement;
    f("button", &E::_button);
    f("mark", &E::_mark);
    f("loop", &E::_loop);
    f("preview", &E::_previewImage);
    f("buttonIcon", &E::_buttonIcon);
    f("title", &E::_titleTextMesh);
    f("amount", &E::_amountTextMesh);
    f("buttonText", &E::_buttonTextMesh);
    f("confirmation", &E::_doubleClickEventHandler);
    f.Method("SearchButtonAction", &E::SearchButtonAction);
    f.Method("SinglePurchasingCheckAvailability", &E::SinglePurchasingCheckAvailability);
    f.Method("SinglePurchasingButtonAction", &E::SinglePurchasingButtonAction);
}

// ---- everything

void PurchasingBuyEverythingElement::Initialize(Params params) {
    _params = std::move(params);
    _doubleClickEventHandler->SetPrice(_params.Price);
    _discountTextMesh->SetText(_params.DiscountText);
    _buttonTextMesh->SetText(_params.ButtonText);
    _buttonIcon->SetSprite(IconHelper::LoadIcon(StockManager::Bucks));
    // Stops the earlier swing, or two sequences would turn the same tag when the button is
    // refilled.
    _sequence.Kill();
    // The swings get smaller, 35 to 15 to 27 to 20, and leave the tag at 20. With the wait, one
    // run lasts 1.6 + 0.4 + 0.6 + 0.6 + 0.8 = 4.0.
    _sequence = Sequence()
                    .Wait(1.6f)
                    .Append(RotateTo(_labelRectTransform, 35, 0.4f))
                    .Append(RotateTo(_labelRectTransform, 15, 0.6f))
                    .Append(RotateTo(_labelRectTransform, 27, 0.6f))
                    .Append(RotateTo(_labelRectTransform, 20, 0.8f));
}

void PurchasingBuyEverythingElement::Clear() {
    _params = {};
    // The sequence turns the tag, so it is stopped together with the button.
    _sequence.Kill();
    if (_doubleClickEventHandler->isClicked) _doubleClickEventHandler->CleanUp();
}

void PurchasingBuyEverythingElement::PurchasingEverythingCheckAvailability() {
    AskToConfirm(*_doubleClickEventHandler, _params.PurchasingEverythingCheckAvailability, _params.Price);
}
void PurchasingBuyEverythingElement::PurchasingEverythingButtonAction() {
    BuyIfAvailable(_params.PurchasingEverythingCheckAvailability, _params.PurchasingEverythingAction);
}

void PurchasingBuyEverythingElement::Describe(Fields<PurchasingBuyEverythingElement>& f) {
    using E = PurchasingBuyEverythingElement;
    f("confirmation", &E::_doubleClickEventHandler);
    f("tag", &E::_labelRectTransform);
    f("discount", &E::_discountTextMesh);
    f("buttonText", &E::_buttonTextMesh);
    f("buttonIcon", &E::_buttonIcon);
    f.Method("PurchasingEverythingCheckAvailability", &E::PurchasingEverythingCheckAvailability);
    f.Method("PurchasingEverythingButtonAction", &E::PurchasingEverythingButtonAction);
}
