/*
 * Shows a row of cards for the buildings that a banner offers, and rebuilds it when those offers
 * change. UnitOfferPanel::Initialize returns the old cards to their pools, takes a card for each
 * offer from the pool that fits the building, and notes the offers' ids in _shown. Refresh
 * compares the current ids with that list and leaves the row alone when they are equal. Each card
 * keeps its order until the player buys; the order's callback then runs the panel's Initialize
 * again.
 */
#include "ui/main/navigation/catalogue/unit_offer_panel.h"

#include "foundation/debug/debug_options.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/ui/ui_extensions.h"
#include "monetisation/offer_manager.h"
#include "ui/framework/fields/income_service.h"
#include "ui/main/navigation/catalogue/offer_style.h"
#include "ui/offers/house_car.h"

// ---- a card

void UnitOfferItem::Describe(Fields<UnitOfferItem>& f) {
    using U = UnitOfferItem;
    f("title", &U::_title);
    f("picture", &U::_beautyShotImage);
    f("car", &U::_beautyShotCarImage);
    f("marks", &U::_namePlate);
    f("sale", &U::_sale);
    f("maxLevel", &U::_maxLevel);
    f("details", &U::_scrollRect);
    f("promise", &U::_titlePanel);
    f("income", &U::_incomePanel);
    f("buttonText", &U::_textButton);
    f.Method("OnPurchase", &U::OnPurchase);
}

void UnitOfferItem::OnCreate() {
    _incomePanel->InitialInitialize({});
}

void UnitOfferItem::Initialize(const OffersDataItem& offer, std::function<void()> onPurchased) {
    const OfferUnitData& unit = offer.OfferUnitData;
    // Kept for OnPurchase, which gets no arguments. Cards are reused, so each Initialize has to
    // replace the order of the offer shown before.
    _order = {.ProductKey = unit.PlatformPriceKey, .OfferId = offer.Id, .OnPaid = std::move(onPurchased)};
    GetObject().Name = fmt::format("unitOffer{}", offer.Id);
    Get<OfferStyle>()->SetStyle(unit.BackType);

    const std::string title = PointerHelper::LoadTitle(unit.UnitSid);
    _title->SetText(DebugOptions::Current().ShowSidsInTitles ? fmt::format("{} offerId: {}", title, offer.Id) : title);
    _textButton->SetText(Checkout::PriceOn(*_textButton, unit.PlatformPriceKey, offer.Id));
    _beautyShotImage->SetSprite(IconHelper::LoadSprite(unit.UnitSid));
    // Null in the template without a place for a car.
    if (_beautyShotCarImage) _beautyShotCarImage->SetSprite(HouseCar::PictureOf(unit.UnitSid));

    const bool isOnSale = unit.SignType == OfferUnitData::SignDataType::Discount50;
    _sale->SetActive(isOnSale);
    _maxLevel->SetActive(unit.IsMaxLevel);
    _namePlate->SetActive(isOnSale || unit.IsMaxLevel);
    ShowIncome(unit);
}

/// Shows what the building yields. The line that says that the building comes to the stock is hidden when the income
/// needs its room.
void UnitOfferItem::ShowIncome(const OfferUnitData& unit) {
    _incomePanel->Initialize(IncomeService(unit.UnitSid, unit.IsMaxLevel).GetParams(true));
    // Shown before measuring, so that the height includes the line even if an earlier offer on
    // this card had hidden it. Content of 500 in a viewport of 480 then hides the line, and so
    // does content of exactly 480.
    _titlePanel->SetActive(true);
    _scrollRect->Content()->Rebuild();
    _titlePanel->SetActive(_scrollRect->Content()->Size().y < _scrollRect->Viewport().Size().y);
}

// ---- the row

void UnitOfferPanel::Describe(Fields<UnitOfferPanel>& f) {
    f("withCar", &UnitOfferPanel::_itemsWithCar);
    f("withoutCar", &UnitOfferPanel::_itemsWithoutCar);
    f("list", &UnitOfferPanel::_scrollRect);
}

void UnitOfferPanel::Initialize() {
    CleanUp();
    const auto offers = OfferManager::Offers().GetUnitOffersByBannerId(BannerId);
    if (offers.empty()) {
        const auto leave = OnSoldOut;  // copied, since the call may open this panel for another banner
        return leave();
    }

    _shown.clear();
    const RectTransform* selected = nullptr;
    for (OfferState* offer : offers) {
        const bool hasCar = HouseCar::Of(offer->OriginData.OfferUnitData.UnitSid);
        UnitOfferItem& card = (hasCar ? _itemsWithCar : _itemsWithoutCar).Take(offer->OriginData.Id);
        // The cards come from two pools, so each is moved to the end in turn; otherwise houses
        // with cars and other buildings would not follow the order of the offers.
        card.GetObject().SetLast();
        card.Initialize(offer->OriginData, [this] { Initialize(); });
        _shown.push_back(offer->OriginData.Id);
        offer->SetViewed();
        if (offer->OriginData.Id == SelectedOfferId) selected = card.Get<RectTransform>();
    }

    // The row goes back to its start and is laid out anew before the glide, which needs the final
    // place of the selected card.
    _scrollRect->Content()->SetAnchoredPosition({0, 0});
    _scrollRect->Content()->Rebuild();
    if (selected) UiExtensions::HorizontalScrollToCenterAnim(*_scrollRect, *selected, 1);
}

void UnitOfferPanel::Refresh() {
    std::vector<int> offers;
    for (const OfferState* offer : OfferManager::Offers().GetUnitOffersByBannerId(BannerId))
        offers.push_back(offer->OriginData.Id);
    // The order counts too: the same ids in another order rebuild the row.
    if (offers == _shown) return;
    // Read before Initialize, which moves the row to its start. Clearing the selection keeps a new
    // glide from pulling the row away from the restored place.
    const Vec2 place = _scrollRect->Content()->AnchoredPosition();
    SelectedOfferId = 0;
    Initialize();
    _scrollRect->Content()->SetAnchoredPosition(place);
}

void UnitOfferPanel::CleanUp() {
    _scrollRect->Stop();
    for (auto* pool : {&_itemsWithCar, &_itemsWithoutCar}) {
        // Each card forgets its checkout while the pool still lists it as in use; after ReturnAll
        // there would be no list to go by.
        for (const auto& card : pool->InUse()) card->CleanUp();
        pool->ReturnAll();
    }
}
