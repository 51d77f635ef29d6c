/*
 * Colours an offer card and fills it with its materials. `OfferStyle` picks one of the styles set
 * up on the component and applies its plate and deep colour to the card, while `PackContents`
 * spreads the materials over the icons, with the last one set apart if there is a gift. `IconAt`
 * follows the same split, so it fits the materials of the last `Initialize`.
 */
#include "ui/main/navigation/catalogue/offer_style.h"

#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/elements/text_look.h"
#include "ui/framework/tips/tip_handler.h"

void OfferStyle::Style::Describe(Fields<Style>& f) {
    f("plate", &Style::Plate);
    f("deep", &Style::Deep);
}

void OfferStyle::Describe(Fields<OfferStyle>& f) {
    f("styles", &OfferStyle::_styles);
    f("fields", &OfferStyle::_fields);
    f("labels", &OfferStyle::_labels);
}

void OfferStyle::SetStyle(Colour colour) {
    // The colour's number is the index into `_styles`, so their order must match. A number beyond
    // the end takes the first style, so at least one must exist.
    const Style& style = std::size_t(colour) < _styles.size() ? _styles[std::size_t(colour)] : _styles.front();
    Get<Image>()->SetSprite(style.Plate);
    // Takes the new colour but keeps each field's own transparency.
    for (const auto& field : _fields) field->SetColor(style.Deep.WithAlpha(field->Alpha()));
    for (const auto& label : _labels) TextLook{.Edge = style.Deep}.ApplyTo(*label);
}

void OfferStyle::SetStyle(OfferMaterialPackData::BackMaterialType type) {
    SetStyle(type == OfferMaterialPackData::BackMaterialType::Orange ? Colour::Orange : Colour::Purple);
}

void PackContents::Describe(Fields<PackContents>& f) {
    f("icons", &PackContents::_materialIcon);
    f("amounts", &PackContents::_amountText);
    f("gift", &PackContents::_gift);
    f("freeIcon", &PackContents::_freeIcon);
    f("freeAmount", &PackContents::_freeAmount);
}

void PackContents::Initialize(const std::vector<ScriptableIntInt>& materials) {
    _count = materials.size();
    const auto show = [](Image& icon, Label* amount, const ScriptableIntInt& material) {
        ImagePointerHelper::TipInitialize(icon, material.Key, IconHelper::LoadIcon(material.Key));
        if (amount) amount->SetText(ObjectExtensions::Abbreviate(material.Value, 4));
    };
    // Four materials with a gift give 3 sold ones: icons 0 to 2 show them, and the fourth goes to
    // the gift's icon.
    const std::size_t sold = HasGift() ? _count - 1 : _count;
    for (std::size_t i = 0; i < _materialIcon.size(); ++i) {
        // Switches the icon's parent, so that an unused place vanishes as a whole.
        _materialIcon[i]->GetObject().Parent()->SetActive(i < sold);
        // There may be fewer amount labels than icons; an icon without one shows no amount.
        if (i < sold) show(*_materialIcon[i], i < _amountText.size() ? _amountText[i].Get() : nullptr, materials[i]);
    }
    _gift->SetActive(HasGift());
    if (HasGift()) show(*_freeIcon, _freeAmount.Get(), materials.back());
}

Image* PackContents::IconAt(std::size_t index) const {
    // The gift is tested first, since its index may also fit an ordinary icon, which is hidden
    // then. Adding 1 to the index avoids `_count - 1`, which would wrap around at 0.
    if (HasGift() && index + 1 == _count) return _freeIcon.Get();
    return index < _materialIcon.size() ? _materialIcon[index].Get() : nullptr;
}
