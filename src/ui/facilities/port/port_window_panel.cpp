#include "ui/facilities/port/port_window_panel.h"

#include "activities/port_manager.h"
#include "ui/facilities/port/port_guidance.h"
#include "world/world_manager.h"

void PortWindowPanel::Describe(Fields<PortWindowPanel>& f) {
    f("cards", &PortWindowPanel::_cards);
    f("scrollView", &PortWindowPanel::_scrollView);
    f("nothing", &PortWindowPanel::_nothing);
}

void PortWindowPanel::Initialize(WorldName choosedDestination) {
    PortService& service = PortManager::Service();
    const PortService::Vehicles units = choosedDestination == WorldManager::CurrentWorldName()
                                            ? service.GetUnitsGoingToPort()
                                            : service.GetUnitsAssignedToPort();
    _scrollView->SetActive(!units.empty());
    _nothing->SetActive(units.empty());
    _cards.ReturnAll();
    for (const DeliveryUnitSave* unit : units) _cards.Take().Initialize(*unit);
}

void PortWindowPanel::HighliteUnit(const std::string& id) {
    for (const Ref<PortPanelCard>& card : _cards.InUse())
        if (card->Id() == id) card->Highlite();
}

void PortWindowPanel::PointAtFirstCard(std::function<void()> nextStep) {
    if (_cards.InUse().empty()) return;
    const Ref<PortPanelCard> card = _cards.InUse().front();
    PortGuidance::PointAt(card->GetObject(), FingerPointer::FingerTurn::Bottom, std::move(nextStep),
                          [card] { card->OnMainButtonClick(); });
}
