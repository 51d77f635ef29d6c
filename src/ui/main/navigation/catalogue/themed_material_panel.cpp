/*
 * Fills a list with cards that sell amounts of a currency, one card for each pack of each themed
 * offer. BannerId and OnFinishTimer have to be set before the panel opens: Initialize looks the
 * banner up, and calls OnFinishTimer in place of filling the list when the banner is missing or
 * over. GetItemsParam turns the offers into card parameters for Initialize and Refresh alike, so
 * both show the same order. A card keeps its own copy of its parameters and uses the offer's id to
 * reach the offer and to buy.
 */
#include "ui/main/navigation/catalogue/themed_material_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/store/checkout.h"
#include "ui/main/navigation/catalogue/banner_items.h"
#include "ui/main/navigation/catalogue/offer_style.h"
#include "ui/offers/sale_informer.h"
#include "world/world_manager.h"

namespace {

struct MaterialTheme {
    // Only the first half of a sprite's name; the letter of the pack's size completes it.
    const char* BannerPrefix;
    int IconSid;
    OfferStyle::Colour Colour;
};

/// How offers of a currency look. Coins and food look like those of the current world.
MaterialTheme ThemeOfMaterial(int sid) {
    using enum OfferStyle::Colour;
    const auto& world = WorldManager::WorldData().Constant;
    if (AdminDataHelper::IsFood(sid)) return {"Food", world.Food, Orange};
    if (AdminDataHelper::isBuck(sid)) return {"Bucks", StockManager::Bucks, Purple};
    // A sid that is neither food, bucks nor coins also ends here: it keeps its own icon on the
    // blue banner of the coins.
    return {"Coins", AdminDataHelper::IsCoin(sid) ? world.Coins : sid, Blue};
}

char SizeLetterOf(ThemedMaterialItemData::BannerPackType size) {
    using enum ThemedMaterialItemData::BannerPackType;
    return size == Large ? 'L' : size == Medium ? 'M' : 'S';
}

}  // namespace

// ---- a card

void ThemedMaterialItem::Describe(Fields<ThemedMaterialItem>& f) {
    using T = ThemedMaterialItem;
    f("banner", &T::_bannerImage);
    f("icon", &T::_icon);
    f("count", &T::_count);
    f("oldPrice", &T::_oldPrice);
    f("newPrice", &T::_newPrice);
    f.Method("OnPurchase", &T::OnPurchase);
}

void ThemedMaterialItem::Initialize() {
    const ThemedMaterialItemData& pack = _params.Pack;
    const MaterialTheme theme = ThemeOfMaterial(_params.MaterialSid);
    // A large pack of food gives "Food_L". The UI atlas is searched for this name, so a new prefix
    // or size needs a sprite to match.
    const std::string banner = fmt::format("{}_{}", theme.BannerPrefix, SizeLetterOf(pack.BannerPack));
    GetObject().Name = banner;
    Get<OfferStyle>()->SetStyle(theme.Colour);
    PointerHelper::AssignmentSprite(*_bannerImage, AtlasPackingTag::UI, banner);
    _icon->SetSprite(IconHelper::LoadIcon(theme.IconSid));
    _count->SetText(ObjectExtensions::Times(pack.Amount));
    _oldPrice->SetText(IapManager::GetPriceText(pack.OldPlatformPriceKey));
    _newPrice->SetText(Checkout::PriceOn(*_newPrice, pack.NewPlatformPriceKey, _params.Id));
    // The offer is looked up again by id and may be gone by now, hence the check for null.
    if (OfferState* offer = OfferManager::Offers().GetById(_params.Id)) offer->SetViewed();
}

void ThemedMaterialItem::OnPurchase() {
    IapManager::PurchaseAction(_params.Pack.NewPlatformPriceKey, _params.Id);
}

// ---- the list

void ThemedMaterialPanel::Describe(Fields<ThemedMaterialPanel>& f) {
    f("list", &ThemedMaterialPanel::_baseScroll);
    f("timer", &ThemedMaterialPanel::_timer);
}

void ThemedMaterialPanel::InitialInitialize() {
    _baseScroll->SetUp("parts/hub/themed_card", {1440, 280});
}

void ThemedMaterialPanel::Initialize() {
    const BannerState* banner = OfferManager::Banners().GetById(BannerId);
    // A duration of 0 means that the banner has no end, so its seconds left are not looked at.
    const bool isEndless = banner && banner->OriginData.Duration == 0;
    if (!banner || (!isEndless && SecondsLeftOf(*banner) <= 0)) return OnFinishTimer();

    _baseScroll->Show(GetItemsParam());
    isEndless ? _timer->CleanUp() : CountDownToEnd(*_timer, SecondsLeftOf(*banner), OnFinishTimer);
}

/// Updates the cards of the banner's offers, and leaves the panel when none are left: offers may end before their
/// banner.
void ThemedMaterialPanel::Refresh() {
    _baseScroll->Update(GetItemsParam());
    // Runs before the count is checked, so that nothing of this panel is used after the call that
    // leaves it.
    NavigationPanel::Refresh();
    if (_baseScroll->RightmostCount() > 0) return;
    const auto leave = OnFinishTimer;  // copied, since the call may open this panel for another banner
    leave();
}

void ThemedMaterialPanel::CleanUp() {
    _baseScroll->CleanUp();
    _timer->CleanUp();
}

std::vector<ThemedMaterialItemParams> ThemedMaterialPanel::GetItemsParam() const {
    std::vector<ThemedMaterialItemParams> cards;
    OffersService::List offers = OfferManager::Offers().GetThemedOffers();
    // Stable, so both groups keep their order: for banner 7, offers of the banners 3, 7, 5, 7
    // become 7, 7, 3, 5.
    std::ranges::stable_partition(offers, [this](const OfferState* offer) { return offer->BannerId() == BannerId; });
    for (const OfferState* offer : offers) {
        const OfferThemedMaterialData& data = offer->OriginData.OfferThemedMaterialData;
        // An offer with three packs gives three neighbouring cards with the same id; one without
        // packs gives none.
        for (const ThemedMaterialItemData& pack : data.Items)
            cards.push_back({offer->OriginData.Id, data.MaterialSid, pack});
    }
    return cards;
}
