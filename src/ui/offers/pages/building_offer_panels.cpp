/*
 * Fills the offer panels that sell a building: a common one, and two that build on it for a house
 * that makes payments and for a workshop with recipes. Each of those two runs the common `Fill`
 * first and then adds its own part. All of them take the building from the offer's first reward
 * through `Building`, and throw when the offer's data does not fit the panel. After a purchase,
 * `Goods` says what flies and `PurchaseComplete` what closes.
 */
#include "ui/offers/pages/building_offer_panels.h"

#include <algorithm>
#include <stdexcept>

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "gamedata/common/common_game_data_model.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "monetisation/iap_manager.h"
#include "ui/facilities/building/rules/recipe_cards.h"
#include "ui/facilities/houses/building_promise.h"
#include "ui/framework/fields/income_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/offers/house_car.h"
#include "ui/offers/sale_informer.h"
#include "world/world_manager.h"

// ---- any building

const CommonGameData& BuildingOfferPanel::Building() const {
    const auto& rewards = Offer().Rewards;
    // Only the first reward counts as the building. An offer without rewards and a sid without
    // data both end in the exception, so callers can use the reference without a check.
    const auto* kind = rewards.empty() ? nullptr : PointerHelper::LoadData<CommonGameDataModel>(rewards.front().Key);
    if (!kind) throw std::runtime_error(fmt::format("offer {} names no building", PopUpId));
    return *kind;
}

void BuildingOfferPanel::Fill() {
    const CommonGameData& building = Building();
    const Sprite* picture = PointerHelper::LoadSprite(building.Preview, AtlasPackingTag::BS);
    // Used without a null check, here and in `Goods`, so each template needs this picture. The
    // parts tested with `if` below may be left out of a template.
    _reward->SetSprite(picture);
    if (_unitBase) _unitBase->Initialize(picture, _setsOffset);
    Write(_homeNameTitle, PointerHelper::LoadLocale(building.Title));
    Write(_offerTitle, PointerHelper::LoadLocale("main:offer"));
    if (_incomePanel) _incomePanel->Initialize(IncomeService(building.sId, Offer().IsMaxLevel).GetParams(true));
    // `StockVolume` throws for a building that adds no room, so this label belongs only in
    // templates for offers of storage.
    if (_stockVolText) _stockVolText->SetText(std::to_string(StockVolume()));
    if (_carBeautyShot) _carBeautyShot->SetSprite(HouseCar::PictureOf(Building().sId));
    if (_saleInformer)
        _saleInformer->InitializeTimer(OfferState->SecondsLeft(), {},
                                       PointerHelper::LoadLocale("flash:1496045454917") + " ");
    ShowBargain();
}

void BuildingOfferPanel::ShowBargain() {
    const PopUpOfferData& offer = Offer();
    // The discount is text without sign or unit: "30" becomes "-30%".
    const std::string discount = "-" + offer.Discount + "%", gain = UnitSaleDescription::GainText(offer);
    const std::string oldPrice = IapManager::GetPriceText(offer.OldPlatformPriceKey);
    Write(_discount, discount);
    // A text about the gain takes precedence; without one, the description falls back on a phrase
    // that ends in the discount.
    Write(_description, gain.empty() ? PointerHelper::LoadLocale("flash:1560266501") + " " + discount : gain);
    Write(_oldPriceNumText, oldPrice);
    // This label, with its leading words, depends on `IsNeedOldPrice`, while the bare price above
    // is passed on in either case.
    if (_oldPrice && ShowIfAny(*_oldPrice, offer.IsNeedOldPrice()))
        _oldPrice->SetText(PointerHelper::LoadLocale("flash:1577207336") + " " + oldPrice);
    if (_unitSaleDescription) _unitSaleDescription->Initialize(offer);
}

// Finds the room in one of two places. A storehouse sold at its top level gives the capacity of
// its last level. Any other offer, including a top-level one for a building that is no storehouse,
// gives the count of the shop item's profit entry for `Volume`.
int BuildingOfferPanel::StockVolume() const {
    if (Offer().IsMaxLevel)
        if (const auto* house = PointerHelper::LoadData<StoreHouseDataModel>(Building().sId))
            return house->Levels.back().Capacity;
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    if (const int sid = Building().sId; shop->IsContains(sid))
        for (const BuildProfit& profit : shop->GetItem(sid)->Profit)
            if (profit.Sid == StockManager::Volume) return profit.Count;
    throw std::runtime_error(fmt::format("the building of offer {} adds no room to the stock", PopUpId));
}

std::vector<RewardFX::Params> BuildingOfferPanel::Goods() {
    // `_fliesToCentre` replaces the building's sid with 0 here and also chooses the ending in
    // `PurchaseComplete`, so a change to its meaning concerns both.
    return {UiRewardV2FxSystem::GetParamsFromIcon(_fliesToCentre ? 0 : Building().sId, *_reward, true)};
}

void BuildingOfferPanel::PurchaseComplete() {
    // Hides just this panel when the goods fly to the centre; otherwise the whole window closes.
    _fliesToCentre ? Hide() : CloseWindow();
}

void BuildingOfferPanel::Describe(Fields<BuildingOfferPanel>& f) {
    using P = BuildingOfferPanel;
    f.Base<PopUpPanelBase>();
    f("stand", &P::_unitBase);
    f("reward", &P::_reward);
    f("landscape", &P::_houseBeautyShot);
    f("car", &P::_carBeautyShot);
    f("income", &P::_incomePanel);
    f("saleDescription", &P::_unitSaleDescription);
    f("offerTitle", &P::_offerTitle);
    f("homeName", &P::_homeNameTitle);
    f("description", &P::_description);
    f("discount", &P::_discount);
    f("oldPrice", &P::_oldPrice);
    f("bareOldPrice", &P::_oldPriceNumText);
    f("stockVolume", &P::_stockVolText);
    f("setsOffset", &P::_setsOffset);
    f("fliesToCentre", &P::_fliesToCentre);
}

// ---- the booker's house

void BookerPopupPanel::Fill() {
    using PointerHelper::LoadLocale;
    // Must come first: it sets the shared widgets, and its call to `Building` throws before
    // anything here reads the building.
    BuildingOfferPanel::Fill();
    const auto* house = PointerHelper::LoadData<BookerHouseDataModel>(Building().sId);
    // Guards both `front()` and the dereference of `house` below.
    if (!house || house->Reward.empty())
        throw std::runtime_error(fmt::format("the building of offer {} pays nothing", PopUpId));
    const int perPayment = house->Reward.front().Value;
    const BookerPromise promise(*house);

    _smallBS->SetSprite(PointerHelper::LoadSprite(Building().Preview, AtlasPackingTag::BS));
    _happy->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Happiness));
    _countBucks->SetText(fmt::format("x{}", perPayment));
    _countHappy->SetText(fmt::format("x{}", house->HappinessAmount));
    // The total is one payment times the number of payments: 10 bucks paid 7 times put 70 in this
    // text, while `_countBucks` shows x10 and the last label speaks of 7 days.
    _labelA->SetText(
        Replace(LoadLocale("flash:1615204930"), "%bucksSumm", std::to_string(perPayment * house->NumberOfReward)));
    _labelB->SetText(promise.Payments);
    _labelC->SetText(promise.Afterwards);
    _labelD->SetText(Replace(LoadLocale("flash:1615205100"), "%dayCount", CountedWords::Days(house->NumberOfReward)));
}

void BookerPopupPanel::Describe(Fields<BookerPopupPanel>& f) {
    using P = BookerPopupPanel;
    f.Base<BuildingOfferPanel>();
    f("smallHouse", &P::_smallBS);
    f("happy", &P::_happy);
    f("sumText", &P::_labelA);
    f("paymentsText", &P::_labelB);
    f("afterwardsText", &P::_labelC);
    f("endText", &P::_labelD);
    f("countBucks", &P::_countBucks);
    f("countHappy", &P::_countHappy);
}

// ---- the workshop

void ProductionBuildingPopupPanel::Fill() {
    BuildingOfferPanel::Fill();
    // No card in use marks the first fill, the only time the carousel needs this setup, because a
    // fill that succeeds leaves at least one card in use. The test has to stay ahead of
    // `ReturnAll`, which gives the cards back.
    if (_craftInfo.InUse().empty()) _scrollWithDots->InitialInitialize();
    _craftInfo.ReturnAll();
    HorisontalScrollWithDots::Params recipes;
    for (const RecipeCardParams& card : UnitCraftingInfoService::GetParams(Building())) {
        // Cards are taken from the slots by formula, and the carousel's list refers to these same
        // views, so they must stay in use as long as it shows them.
        ProductionPanelCraftInfo& view = _craftInfo.Take(card.FormulaId);
        view.Initialize(card.Recipe);
        recipes.List.emplace_back(&view);
    }
    // Stops before the carousel is asked to select element 0, which an empty list does not have.
    if (recipes.List.empty()) throw std::runtime_error(fmt::format("the building of offer {} makes nothing", PopUpId));
    _scrollWithDots->Initialize(std::move(recipes), 0);
    _scrollWithDots->SelectElement(0, true);
}

void ProductionBuildingPopupPanel::Describe(Fields<ProductionBuildingPopupPanel>& f) {
    f.Base<BuildingOfferPanel>();
    f("recipes", &ProductionBuildingPopupPanel::_craftInfo);
    f("carousel", &ProductionBuildingPopupPanel::_scrollWithDots);
}
