#pragma once
#include <functional>
#include <vector>

#include "engine/scene/component.h"
#include "gamedata/pairs.h"
#include "ui/facilities/scouts/mission_house_require_field.h"
#include "ui/framework/lists/item_pool.h"

class DoubleClickEventHandler;

/// The price of a vehicle of the port or of one of its boxes, with the button that buys it ("parts/port/price").
class PortPriceView : public Component {
public:
    using Cost = std::vector<ScriptableIntInt>;

    /// Shows the price. `process` takes the payment.
    void Initialize(Cost cost, std::function<void()> process);
    /// Called by each tap on the price: asks for a second tap, or offers what is missing at once.
    void OnClick();
    void OnConfirmed();

    /// Runs `process` at once if the player can pay `cost`, or else when they have bought what was missing.
    static void WhenAffordable(const Cost& cost, std::function<void()> process);
    static void Describe(Fields<PortPriceView>& f);

private:
    ItemPool<MissionHouseRequireField> _requireFields;
    Cost _cost;
    std::function<void()> _process;
    Ref<DoubleClickEventHandler> _confirmation;
};

/// Shows the price of a locked box of goods in a bubble over the box. Nothing else can be tapped while the bubble is
/// open.
class OpenBoxPricePopup : public Component {
public:
    /// Opens the bubble with the price of a locked box of goods. `position` is the box's place on the canvas.
    void Initialize(Vec2 position, PortPriceView::Cost cost, std::function<void()> process);
    void OnCloseClick();

    static void Describe(Fields<OpenBoxPricePopup>& f);

private:
    Ref<PortPriceView> _price;
};
