#pragma once
#include "engine/ui/label.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"

class UnitInteractionV3CraftInfoPanel;
struct PopUpOfferData;
struct RecipeInfoParams;

// Small parts of the pages that sell a building.

/// The stand under a building's picture. It can move up to the building's foot.
class UnitStandSetter : public Component {
public:
    float SizeMarginMin = -50, SizeMarginMax = 100;

    void Initialize(const Sprite* sprite, bool setOffset);
    void SetOffset();
    static void Describe(Fields<UnitStandSetter>& f);

private:
    Ref<Image> _unitBase;
};

/// Says what is good about a building's offer: the price, or what the building brings.
class UnitSaleDescription : public Component {
public:
    void Initialize(const PopUpOfferData& data);
    /// What the building brings, such as "Fully built, with all its workers"; empty if the offer boasts of its price.
    static std::string GainText(const PopUpOfferData& data);
    static void Describe(Fields<UnitSaleDescription>& f);

private:
    Ref<Object> _saleGo, _descriptionGo;
    Ref<Label> _description, _saleDescription;
};

/// One recipe of the workshop that an offer sells.
class ProductionPanelCraftInfo : public IHorisontalScrollWithDotsElement {
public:
    void Initialize(const RecipeInfoParams& recipe);
    static void Describe(Fields<ProductionPanelCraftInfo>& f);

private:
    Ref<UnitInteractionV3CraftInfoPanel> _content;
};
