#pragma once
#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "gamedata/offers/offers_data_model.h"

/// Dresses a card of the catalogue in its offer's colour. The rows lie in "parts/hub/offer_card".
class OfferStyle : public Component {
public:
    using Colour = OfferUnitData::BackDataType;

    void SetStyle(Colour colour);
    /// Packs are orange or purple.
    void SetStyle(OfferMaterialPackData::BackMaterialType type);
    static void Describe(Fields<OfferStyle>& f);

private:
    struct Style {
        std::string Plate;  // the card's sprite
        Color Deep;         // of fields on it, and of the edges of letters
        static void Describe(Fields<Style>& f);
    };

    std::vector<Style> _styles;  // in the order of `Colour`
    std::vector<Ref<Image>> _fields;
    std::vector<Ref<Label>> _labels;
};

/// The materials of a pack in a row. The last one is its gift, and is shown once more as such.
class PackContents : public Component {
public:
    /// Those for which the template has no place are left out.
    void Initialize(const std::vector<ScriptableIntInt>& materials);
    std::size_t Capacity() const { return _materialIcon.size(); }
    Image& IconAt(std::size_t index) const { return *_materialIcon.at(index); }
    static void Describe(Fields<PackContents>& f);

private:
    std::vector<Ref<Image>> _materialIcon;  // each in an object that is its whole place
    std::vector<Ref<Label>> _amountText;    // none on a small banner
    Ref<Image> _freeIcon;
};
