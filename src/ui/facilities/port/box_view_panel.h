#pragma once
#include <functional>
#include <string>

#include "gamedata/world_name.h"
#include "ui/facilities/port/port_element_box.h"
#include "ui/framework/lists/item_pool.h"

class OpenBoxPricePopup;

/// Shows a vehicle of the port with all its boxes, the price and duration of its trip, and the button that sends it.
class BoxViewPanel : public Component {
public:
    void Initialize(std::string choosedUnitId, WorldName choosedDestination, ItemPool<PortElementBox>& boxes);
    void ShowTrip();
    const std::string& UnitId() const { return _chosenUnitId; }

    void OnSendButtonClick();
    void PointAtSendButton(std::function<void()> nextStep);

    static void Describe(Fields<BoxViewPanel>& f);

private:
    void OnBoxClick(PortElementBox& box);

    Ref<Image> _vehicle, _coin;
    Ref<Label> _destinationText, _deliveryPriceText, _deliveryTimeText;
    Ref<Object> _sendDeliveryButton, _sendDeliveryMock;  // the mock is shown while there is nothing to send
    Ref<OpenBoxPricePopup> _openBoxPopup;

    std::string _chosenUnitId;
    ScriptableIntInt _deliveryCost;
};
