/*
 * Sells packs of materials in an upright list of cards. The panel turns the sorted offers into
 * card parameters and hands them to its scroll list; each card keeps an offer id and looks up the
 * offer when it needs it. A card follows its offer through a state callback, a countdown and the
 * checkout. When the time is over, the card calls back into the panel, which rebuilds the list and
 * closes the hub if no card is left.
 */
#include "ui/main/navigation/catalogue/material_pack_panel.h"

#include "foundation/debug/debug_options.h"
#include "foundation/lookups/texts.h"
#include "foundation/ui/ui_extensions.h"
#include "monetisation/offer_manager.h"
#include "server/time/unix_time.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/main/navigation/catalogue/banner_items.h"
#include "ui/main/navigation/catalogue/offer_style.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/offers/sale_informer.h"

// ---- a card

void MaterialPackItem::Describe(Fields<MaterialPackItem>& f) {
    using M = MaterialPackItem;
    f("banner", &M::_bannerImage);
    f("timer", &M::_timer);
    f("timerIcon", &M::_timerIcon);
    f("timerText", &M::_timerText);
    f("tagNew", &M::_tagNew);
    f("button", &M::_button);
    f("buttonText", &M::_buttonText);
    f("sold", &M::_sold);
    f.Method("OnPurchase", &M::OnPurchase);
}

// Looked up on each call rather than kept, as a load replaces the offers' states. The result can
// be null once the offer is gone.
OfferState* MaterialPackItem::Offer() const {
    return OfferManager::Offers().GetById(_params.OfferId);
}

void MaterialPackItem::Initialize() {
    OfferState& offer = *Offer();
    const OfferMaterialPackData& pack = offer.OriginData.OfferMaterialPackData;
    GetObject().Name = fmt::format("pack{}", _params.OfferId);
    Get<OfferStyle>()->SetStyle(pack.BackType);
    _bannerImage->SetSprite(_params.BannerAtlas ? _params.BannerAtlas->Find(pack.MainView) : nullptr);
    _buttonText->SetText(Checkout::PriceOn(*_buttonText, pack.PlatformPriceKey, _params.OfferId));
    // Set only when the card gets another offer. A refresh with the same offer leaves the tag as
    // it was, even if the offer has been reviewed since.
    if (_isAnother) _tagNew->SetActive(!offer.SaveData.IsReviewed());

    PackContents& contents = *Get<PackContents>();
    contents.Initialize(pack.Materials);
    // Too many materials are only logged; the card still shows those that fit.
    if (!contents.HasAll()) Log::Error("offer Id:{} has more materials than a card shows", _params.OfferId);

    InitializeTimer(offer);
    InitializeButtonState();
    // The list may initialize a card repeatedly with the same offer; unsubscribing first keeps it
    // at one callback.
    offer.StateChanged.Unsubscribe(this);
    offer.StateChanged.Subscribe(this, [this](IntervalState) { InitializeButtonState(); });
    offer.SetViewed();
}

void MaterialPackItem::InitialInitialize(const Params& params) {
    // Must be compared before `_params` is overwritten. After `CleanUp` the stored id is 0, so the
    // same offer then counts as another one and its tag is set again.
    _isAnother = params.OfferId != _params.OfferId;
    _params = params;
}

void MaterialPackItem::CleanUp() {
    _params = {};
    _timer->CleanUp();
    // Goes together with clearing `_params`, because the callbacks given to the checkout read the
    // offer id from there.
    _checkout.Forget();
}

void MaterialPackItem::InitializeTimer(const OfferState& offer) {
    const int duration = offer.OriginData.Duration;
    // Also stops a countdown left from the offer that the card showed before.
    if (!offer.OriginData.OfferMaterialPackData.IsNeedTimer || duration == 0) return _timer->CleanUp();
    // The icon goes by the whole duration, not the time left as in `BannersTimer`. An offer of
    // three days keeps its calendar in the last hour, while one of exactly 24 hours has the
    // stopwatch.
    const bool isDays = duration > UnixTime::TwentyFourHoursInSeconds;
    BannersTimer::ShowIcon(*_timerIcon, isDays);
    _timerIcon->Area().SetSize({isDays ? 80 : 90, 90});
    _timerText->SetText(DebugOptions::Current().ShowSidsInTitles ? fmt::format("offer id:{}", _params.OfferId)
                                                                 : PointerHelper::LoadLocale("flash:1604498916"));
    CountDownToEnd(*_timer, offer.SecondsLeft(), [this] { OnTimeOver(); });
}

void MaterialPackItem::OnTimeOver() {
    // The offer updates its state before the list is rebuilt, so that the rebuild works from the
    // new state.
    if (OfferState* offer = Offer()) offer->SetState();
    if (const auto rebuild = _params.Reinitialize) rebuild();  // copied, since the call may fill this card anew
}

void MaterialPackItem::InitializeButtonState() {
    // An offer that is no longer found counts as not sold: the button stays, but `OnPurchase` then
    // does nothing.
    const bool isSold = Offer() && Offer()->IsSoldByLimit();
    _button->SetActive(!isSold);
    _sold->SetActive(isSold);
}

void MaterialPackItem::OnPurchase() {
    if (!Offer()) return;
    // The goods are passed as a function, so the icons are gathered when the checkout asks for
    // them, not at the click.
    _checkout.Buy({.ProductKey = Offer()->OriginData.OfferMaterialPackData.PlatformPriceKey,
                   .OfferId = _params.OfferId,
                   .OnPaid = [this] { InitializeButtonState(); },
                   .Goods = [this] { return Goods(); }});
}

std::vector<RewardFX::Params> MaterialPackItem::Goods() const {
    const auto& materials = OfferManager::GetOfferDataById(_params.OfferId)->OfferMaterialPackData.Materials;
    const PackContents& contents = *Get<PackContents>();
    std::vector<RewardFX::Params> icons;
    for (std::size_t i = 0; i < materials.size(); ++i)
        if (const Image* icon = contents.IconAt(i))
            icons.push_back(UiRewardV2FxSystem::GetParamsFromIcon(materials[i].Key, *icon, true));
    return icons;
}

// ---- the list

void MaterialPackPanel::Describe(Fields<MaterialPackPanel>& f) {
    f("list", &MaterialPackPanel::_baseScroll);
    f("atlas", &MaterialPackPanel::_bannerSpriteAtlasReference);
}

Routine MaterialPackPanel::LoadDependency() {
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&_bannerSpriteAtlasReference, NavigationWindow::ArtKey);
    _bannerSpriteAtlas = atlas;
}

void MaterialPackPanel::InitialInitialize() {
    // Done once for the panel; later calls only exchange the cards.
    _baseScroll->SetUp("parts/hub/pack_card", {1540, 280});
}

void MaterialPackPanel::Initialize() {
    // Starts the list from the top, whereas `Refresh` below updates the cards in place. Both close
    // the hub when no pack is left.
    _baseScroll->Show(GetItemsParam());
    if (_baseScroll->RightmostCount() == 0) Hub().CleanUp();
}

void MaterialPackPanel::Refresh() {
    _baseScroll->Update(GetItemsParam());
    if (_baseScroll->RightmostCount() == 0) Hub().CleanUp();
    NavigationPanel::Refresh();
}

void MaterialPackPanel::Reinitialize() {
    // A card's countdown can call this when the hub is no longer in use. `Initialize` may then
    // close the hub itself, hence the second check.
    if (!IsHubInUse()) return;
    Initialize();
    if (IsHubInUse()) NavigationPanel::Reinitialize();
}

std::vector<MaterialPackItemParams> MaterialPackPanel::GetItemsParam() {
    std::vector<MaterialPackItemParams> cards;
    // The cards keep the sorted order, and their place in it is the index that `AutoScroll`
    // expects.
    for (const OfferState* pack : OfferManager::Offers().GetSortedMaterialOffers())
        cards.push_back({pack->OriginData.Id, _bannerSpriteAtlas, [this] { Reinitialize(); }});
    return cards;
}

void MaterialPackPanel::AutoScroll(int index, float duration) {
    // An index without a card gives null and scrolls nothing. The target is the card's parent, not
    // the card itself.
    if (const MaterialPackItem* card = _baseScroll->GetItem(index))
        UiExtensions::VerticalScrollToCenterAnim(*_baseScroll->Get<ScrollView>(),
                                                 *RectTransform::Of(*card->GetObject().Parent()), duration);
}
