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
    const Style& style = std::size_t(colour) < _styles.size() ? _styles[std::size_t(colour)] : _styles.front();
    Get<Image>()->SetSprite(style.Plate);
    for (const auto& field : _fields) field->SetColor(style.Deep.WithAlpha(field->Alpha()));
    for (const auto& label : _labels) TextLook{.Edge = style.Deep}.ApplyTo(*label);
}

void OfferStyle::SetStyle(OfferMaterialPackData::BackMaterialType type) {
    SetStyle(type == OfferMaterialPackData::BackMaterialType::Orange ? Colour::Orange : Colour::Purple);
}

void PackContents::Describe(Fields<PackContents>& f) {
    f("icons", &PackContents::_materialIcon);
    f("amounts", &PackContents::_amountText);
    f("freeIcon", &PackContents::_freeIcon);
}

void PackContents::Initialize(const std::vector<ScriptableIntInt>& materials) {
    for (std::size_t i = 0; i < Capacity(); ++i) {
        IconAt(i).GetObject().Parent()->SetActive(i < materials.size());
        if (i >= materials.size()) continue;
        ImagePointerHelper::TipInitialize(IconAt(i), materials[i].Key, IconHelper::LoadIcon(materials[i].Key));
        if (i < _amountText.size()) _amountText[i]->SetText(ObjectExtensions::Abbreviate(materials[i].Value, 4));
    }
    _freeIcon->SetSprite(materials.empty() ? nullptr : IconHelper::LoadIcon(materials.back().Key));
}
