/*
 * Lets the player look over a vehicle before it leaves. Initialize has the port service prepare
 * the delivery, takes one pooled box per container and ends in ShowTrip, which can run again by
 * itself when the cargo changes. The panel keeps the vehicle's id rather than its record, and
 * looks the record up anew each time. The pool of boxes is shared with another view, so clicks
 * count only while this panel is working.
 */
#include "ui/facilities/port/box_view_panel.h"

#include "activities/port_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "server/time/unix_time.h"
#include "ui/facilities/port/port_guidance.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/facilities/port/port_price_view.h"
#include "world/world_manager.h"

void BoxViewPanel::Describe(Fields<BoxViewPanel>& f) {
    using P = BoxViewPanel;
    f("vehicle", &P::_vehicle);
    f("coin", &P::_coin);
    f("destination", &P::_destinationText);
    f("price", &P::_deliveryPriceText);
    f("time", &P::_deliveryTimeText);
    f("sendButton", &P::_sendDeliveryButton);
    f("sendMock", &P::_sendDeliveryMock);
    f("popup", &P::_openBoxPopup);
    f.Method("OnSendButtonClick", &P::OnSendButtonClick);
}

void BoxViewPanel::Initialize(std::string choosedUnitId, WorldName choosedDestination,
                              ItemPool<PortElementBox>& boxes) {
    _chosenUnitId = std::move(choosedUnitId);
    _openBoxPopup->OnCloseClick();
    boxes.ReturnAll();
    PortService& service = PortManager::Service();
    // Preparation comes before the lookup, so that the record read below is the prepared one.
    service.PrepareDelivery(_chosenUnitId, choosedDestination);
    const DeliveryUnitSave* unit = service.GetDeliveryUnitSave(_chosenUnitId);
    // The pool has been emptied by now, so an unknown vehicle leaves the panel without boxes.
    if (!unit) return;

    for (int i = 0; i < int(unit->BoxCount()); ++i) {
        PortElementBox& box = boxes.Take(_chosenUnitId, i);
        box.Initialize(_chosenUnitId, i, [this, &box] { OnBoxClick(box); });
    }
    _vehicle->SetSprite(PortMapWindow::Of(*this).Picture(NameOf(unit->OriginData.Color)));
    ShowTrip();
}

void BoxViewPanel::ShowTrip() {
    PortService& service = PortManager::Service();
    const DeliveryUnitSave* unit = service.GetDeliveryUnitSave(_chosenUnitId);
    if (!unit) return;
    _destinationText->SetText(PointerHelper::LoadLocale(unit->Destination));
    // Exactly one of the button and its mock is active: with 0 materials aboard it is the mock.
    const bool hasCargo = PortService::GetMaterialsCount(*unit) > 0;
    _sendDeliveryButton->SetActive(hasCargo);
    _sendDeliveryMock->SetActive(!hasCargo);

    // Kept in a field because OnSendButtonClick checks this same price, so the player is asked for
    // the amount that the label shows.
    _deliveryCost = {WorldManager::WorldData().Constant.Coins, service.GetDeliveryCost(*unit)};
    _coin->SetSprite(IconHelper::LoadIcon(_deliveryCost.Key));
    _deliveryPriceText->SetText(std::to_string(_deliveryCost.Value));
    _deliveryTimeText->SetText(UnixTime::SecondsToShortDate(service.GetDeliveryDuration(*unit)));
}

// An open box leads on to the window's cargo panel; a locked one brings up its price beside it.
void BoxViewPanel::OnBoxClick(PortElementBox& box) {
    const DeliveryUnitSave* unit = PortManager::Service().GetDeliveryUnitSave(_chosenUnitId);
    if (!unit || !IsWorking()) return;  // the boxes are in the other view at present
    _openBoxPopup->OnCloseClick();
    if (box.CurrentState() != PortElementBox::State::Locked) return PortMapWindow::Of(*this).FocusOnBox(box.Index());

    // The id is copied, so the unlocking applies to the vehicle for which the popup was opened,
    // even if another is chosen later. Reinit comes last, because the box draws itself from the
    // record that UnlockBox changes.
    const auto unlock = [this, &box, id = _chosenUnitId] {
        PortManager::Service().UnlockBox(id, box.Index());
        _openBoxPopup->OnCloseClick();
        box.Reinit();
    };
    _openBoxPopup->Initialize(box.Get<RectTransform>()->WorldBounds().Center(),
                              unit->OriginData.Containers.at(std::size_t(box.Index())).Cost, unlock);
}

// Sending is left to the window, which holds the destination and decides which panel follows.
void BoxViewPanel::OnSendButtonClick() {
    PortPriceView::WhenAffordable({_deliveryCost}, [this] { PortMapWindow::Of(*this).SentDelivery(); });
}

void BoxViewPanel::PointAtSendButton(std::function<void()> nextStep) {
    PortGuidance::PointAt(*_sendDeliveryButton, FingerPointer::FingerTurn::Top, std::move(nextStep));
}
