/*
 * Fills a scrolling row with one card per vehicle for the chosen destination. Refresh compares the
 * service's list with the cards in use and rebuilds through Initialize only when they differ;
 * otherwise each card refreshes itself. The cards come from a pool, so one card object may stand
 * for different vehicles over time.
 */
#include "ui/facilities/port/port_window_panel.h"

#include <algorithm>

#include "activities/port_manager.h"
#include "ui/facilities/port/port_guidance.h"
#include "world/world_manager.h"

void PortWindowPanel::Describe(Fields<PortWindowPanel>& f) {
    f("cards", &PortWindowPanel::_cards);
    f("scrollView", &PortWindowPanel::_scrollView);
    f("nothing", &PortWindowPanel::_nothing);
}

namespace {
PortService::Vehicles VehiclesFor(WorldName destination) {
    PortService& service = PortManager::Service();
    return destination == WorldManager::CurrentWorldName() ? service.GetUnitsGoingToPort()
                                                           : service.GetUnitsAssignedToPort();
}
}  // namespace

void PortWindowPanel::Refresh(WorldName choosedDestination) {
    const auto isShown = [](const DeliveryUnitSave* unit, const Ref<PortPanelCard>& card) {
        return unit->Id == card->Id();
    };
    // Compares number, order and ids, so the same vehicles in another order also cause a rebuild.
    if (!std::ranges::equal(VehiclesFor(choosedDestination), _cards.InUse(), isShown))
        return Initialize(choosedDestination);
    for (const Ref<PortPanelCard>& card : _cards.InUse()) card->Refresh();
}

void PortWindowPanel::Initialize(WorldName choosedDestination) {
    const PortService::Vehicles units = VehiclesFor(choosedDestination);
    _scrollView->SetActive(!units.empty());
    _nothing->SetActive(units.empty());
    _cards.ReturnAll();
    for (const DeliveryUnitSave* unit : units) _cards.Take(unit->Id).Initialize(*unit);
    // FitRow measures the first card, so it needs at least one.
    if (!units.empty()) FitRow();
}

/// Places the vehicles' cards: a few stand in the middle, and more than fit are scrolled.
void PortWindowPanel::FitRow() {
    constexpr float Gap = 60;
    const float card = _cards.InUse().front()->Get<RectTransform>()->Size().x + Gap;
    RectTransform& row = *_cards.Parent().Get<RectTransform>();
    // With cards 300 wide, each takes 360: four need 4 * 360 + 60 = 1500 and scroll in a parent
    // 1200 wide, while two need 780 and the row keeps the parent's 1200.
    row.SetWidth(std::max(row.ParentRect()->Size().x, card * float(_cards.InUse().size()) + Gap));
    row.SetAnchoredPosition({0, 0});
}

void PortWindowPanel::HighliteUnit(const std::string& id) {
    for (const Ref<PortPanelCard>& card : _cards.InUse())
        if (card->Id() == id) card->Highlite();
}

void PortWindowPanel::PointAtFirstCard(std::function<void()> nextStep) {
    // With no card to point at, `nextStep` is dropped and not called.
    if (_cards.InUse().empty()) return;
    const Ref<PortPanelCard> card = _cards.InUse().front();
    PortGuidance::PointAt(card->GetObject(), FingerPointer::FingerTurn::Bottom, std::move(nextStep),
                          [card] { card->OnMainButtonClick(); });
}
