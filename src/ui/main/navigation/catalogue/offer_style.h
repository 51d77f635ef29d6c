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

/// The materials of a pack in a row. The last one is its gift and lies beside them, unless it is all there is.
class PackContents : public Component {
public:
    /// Those for which the template has no place are left out.
    void Initialize(const std::vector<ScriptableIntInt>& materials);
    bool HasAll() const { return _count <= _materialIcon.size() + HasGift(); }
    /// Null for one that is left out.
    Image* IconAt(std::size_t index) const;
    static void Describe(Fields<PackContents>& f);

private:
    bool HasGift() const { return _count > 1; }

    std::vector<Ref<Image>> _materialIcon;  // each in an object that is its whole place
    std::vector<Ref<Label>> _amountText;    // none on a small banner
    Ref<Object> _gift;
    Ref<Image> _freeIcon;
    Ref<Label> _freeAmount;
    std::size_t _count = 0;
};
