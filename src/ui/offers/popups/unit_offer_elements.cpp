/*
 * Fills the small parts of a page that sells a building: the stand is placed according to the
 * picture's shape, the boast shows either the price cut or the gain, and a recipe is passed on to
 * its panel. The parts share no state.
 */
#include "ui/offers/popups/unit_offer_elements.h"

#include <algorithm>
#include <cmath>

#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "gamedata/offers/offers_data_model.h"
#include "ui/facilities/building/craft/craft_sub_panels.h"

// ---- the stand

void UnitStandSetter::Initialize(const Sprite* sprite, bool setOffset) {
    // Without a sprite the old picture and position stay.
    if (!sprite) return;
    _unitBase->SetSprite(sprite);
    if (setOffset) SetOffset();
}

void UnitStandSetter::SetOffset() {
    const Vec2 box = _unitBase->Area().Size(), picture = _unitBase->Sprite()->Size();
    // A picture relatively wider than its box leaves empty bands above and below, and the stand
    // rises by one band. A 400x200 picture in a 200x300 box is drawn 100 high, so the band is (300
    // - 100) / 2 = 100 and the stand goes to 100 - 50 = 50. Without bands it stays at the minimum,
    // -50.
    const bool leavesBands = box.x / box.y < picture.x / picture.y;
    const float band = leavesBands ? (box.y - picture.y * std::trunc(box.x) / picture.x) / 2 : 0;
    RectTransform& stand = *Get<RectTransform>();
    stand.SetAnchoredPosition(
        {stand.AnchoredPosition().x, std::clamp(band + SizeMarginMin, SizeMarginMin, SizeMarginMax)});
}

void UnitStandSetter::Describe(Fields<UnitStandSetter>& f) {
    f("unitBase", &UnitStandSetter::_unitBase);
    f("marginMin", &UnitStandSetter::SizeMarginMin);
    f("marginMax", &UnitStandSetter::SizeMarginMax);
}

// ---- the boast

std::string UnitSaleDescription::GainText(const PopUpOfferData& data) {
    using enum PopUpOfferData::PopUpUnitSaleDescription;
    // The empty text tells `Initialize` to show the price cut instead.
    if (data.UnitSaleDescription == Sale) return {};
    const char* key = data.UnitSaleDescription == Workers ? "flash:1593676278" : "flash:1593676438";
    // The discount is text, so "30" becomes "30%" in place of the mark.
    return Replace(PointerHelper::LoadLocale(key), "%d", data.Discount + "%");
}

void UnitSaleDescription::Initialize(const PopUpOfferData& data) {
    const std::string gain = GainText(data);
    _saleGo->SetActive(gain.empty());
    _descriptionGo->SetActive(!gain.empty());
    _description->SetText(gain);
    _saleDescription->SetText("SALE! -" + data.Discount + "%");
}

void UnitSaleDescription::Describe(Fields<UnitSaleDescription>& f) {
    f("sale", &UnitSaleDescription::_saleGo);
    f("gain", &UnitSaleDescription::_descriptionGo);
    f("saleText", &UnitSaleDescription::_saleDescription);
    f("gainText", &UnitSaleDescription::_description);
}

// ---- a recipe

void ProductionPanelCraftInfo::Initialize(const RecipeInfoParams& recipe) {
    _content->Initialize(recipe);
}

void ProductionPanelCraftInfo::Describe(Fields<ProductionPanelCraftInfo>& f) {
    f("content", &ProductionPanelCraftInfo::_content);
}
