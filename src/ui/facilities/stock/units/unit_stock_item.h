#pragma once
#include "engine/motion/sequence.h"
#include "engine/scene/object.h"
#include "ui/facilities/stock/units/unit_stock_section_service.h"

class DoubleClickEventHandler;
class Image;
class Label;

/// A card among the stock's buildings ("parts/stock/unit_card"): a stored building, a free cell, or the cell for sale.
class UnitStockItem : public Component {
public:
    void Initialize(UnitStockItemParams params);
    void CleanUp();
    /// Makes the card hop and glow.
    void PointOnCard();

    /// The kind of the building on the card; 0 when there is none.
    int Sid() const { return _params.DefaultParams ? _params.DefaultParams->Sid : 0; }
    bool IsForSale() const { return _params.LockedParams.has_value(); }
    Object& PullButton() const { return *_pullButton; }

    void OnPullButton();
    void CheckAvailability();
    void OnButtonAction();

    static void Describe(Fields<UnitStockItem>& f);

private:
    void ShowBuilding(const UnitStockItemParams::Default& building);

    Ref<Object> _default, _empty, _locked;  // the faces of the card
    Ref<Object> _notification, _pullButton;
    Ref<Image> _bs, _glow;
    Ref<Label> _title, _level, _button, _emptyTitle, _price;
    Ref<DoubleClickEventHandler> _doubleClickEventHandler;
    UnitStockItemParams _params;
    Sequence _sequence;
};
