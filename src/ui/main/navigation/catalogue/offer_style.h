#pragma once
#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "gamedata/offers/offers_data_model.h"

/// Gives a card in the catalogue of offers the colour of its offer. The styles are listed in "parts/hub/offer_card".
class OfferStyle : public Component {
public:
    using Colour = OfferUnitData::BackDataType;

    void SetStyle(Colour colour);
    /// Sets the colour of a pack of materials, which is orange or purple.
    void SetStyle(OfferMaterialPackData::BackMaterialType type);
    static void Describe(Fields<OfferStyle>& f);

private:
    struct Style {
        std::string Plate;  // the card's sprite
        Color Deep;         // colour of fields on the card and of the letters' edges
        static void Describe(Fields<Style>& f);
    };

    std::vector<Style> _styles;  // in the order of `Colour`
    std::vector<Ref<Image>> _fields;
    std::vector<Ref<Label>> _labels;
};

/// Shows the materials of a pack in a row. The last one is the pack's gift and lies beside the row, unless it is the
/// only one.
class PackContents : public Component {
public:
    /// Shows as many of the pack's materials as the template has places for.
    void Initialize(const std::vector<ScriptableIntInt>& materials);
    bool HasAll() const { return _count <= _materialIcon.size() + HasGift(); }
    /// The icon of the pack's material at this index; null when the template has no place for it.
    Image* IconAt(std::size_t index) const;
    static void Describe(Fields<PackContents>& f);

private:
    bool HasGift() const { return _count > 1; }

    std::vector<Ref<Image>> _materialIcon;  // each in a parent that is shown and hidden with it
    std::vector<Ref<Label>> _amountText;    // empty on a small banner
    Ref<Object> _gift;
    Ref<Image> _freeIcon;
    Ref<Label> _freeAmount;
    std::size_t _count = 0;
};
