/*
 * Draws one vehicle's card and turns taps on it into port actions. The card keeps just the
 * vehicle's id and the state it last drew, and looks the record up through PortManager each time,
 * so a record that has gone makes the handlers return without effect. InitializeState lays out the
 * whole card for the current state, while the timer's tick updates the countdown and hands over to
 * InitializeState once time has run out. Initialize has to run first, because every lookup depends
 * on the id it stores.
 */
#include "ui/facilities/port/port_panel_card.h"

#include "activities/port_manager.h"
#include "engine/ui/controls/progress_bar.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "server/time/timer.h"
#include "ui/facilities/building/widgets/speed_up_button.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/facilities/port/port_price_view.h"
#include "world/world_manager.h"

void PortPanelCard::ColorProfile::Describe(Fields<ColorProfile>& f) {
    f("mainColor", &ColorProfile::mainColor);
    f("secondColor", &ColorProfile::secondColor);
    f("image", &ColorProfile::mainImageName);
    f("name", &ColorProfile::nameKey);
}

void PortPanelCard::Describe(Fields<PortPanelCard>& f) {
    using C = PortPanelCard;
    f("colorProfiles", &C::_colorProfiles);
    f("mainColorElements", &C::_mainColorElements);
    f("secondColorElements", &C::_secondColorElements);
    f("picture", &C::_trainImg);
    f("name", &C::_trainName);
    f("speed", &C::_speedCountText);
    f("from", &C::_headLabelText);
    f("to", &C::_headCityText);
    f("timeLeft", &C::_inProgressTimeCounter);
    f("highlight", &C::_highlite);
    f("lock", &C::_lockImg);
    f("route", &C::_headLable);
    f("defaultPlate", &C::_defaultPlate);
    f("loadLabel", &C::_loadLabel);
    f("inProgressPlate", &C::_inProgressPlate);
    f("donePlate", &C::_isDonePlate);
    f("getButton", &C::_getButton);
    f("timeBar", &C::_inProgressTimeBar);
    f("speedUp", &C::_speedUp);
    f("buyPlate", &C::_buyPlate);
    f.Method("OnMainButtonClick", &C::OnMainButtonClick);
    f.Method("OnCatchButtonClick", &C::OnCatchButtonClick);
}

void PortPanelCard::OnCreate() {
    Timer::OnTick().Subscribe(this, [this] {
        if (IsWorking()) OnTick();
    });
}

void PortPanelCard::OnDisable() {
    if (_speedUp) _speedUp->CleanUp();
}

const DeliveryUnitSave* PortPanelCard::Unit() const {
    return PortManager::Service().GetDeliveryUnitSave(_id);
}

void PortPanelCard::Initialize(const DeliveryUnitSave& unit) {
    // Stored before InitializeState, which finds the record by this id and would otherwise draw
    // the previous vehicle or nothing.
    _id = unit.Id;
    GetObject().Name = NameOf(unit.OriginData.Color);
    PaintInColor(unit);
    InitializeState();
}

void PortPanelCard::Refresh() {
    if (const DeliveryUnitSave* unit = Unit(); unit && unit->State != _state) InitializeState();
}

void PortPanelCard::PaintInColor(const DeliveryUnitSave& unit) {
    // The colour's number wraps around the list, so with 4 profiles colour 5 takes profile 1. The
    // list needs at least one profile.
    const ColorProfile& profile = _colorProfiles.at(std::size_t(unit.OriginData.Color) % _colorProfiles.size());
    for (const Ref<Image>& image : _mainColorElements) image->SetColor(profile.mainColor);
    for (const Ref<Image>& image : _secondColorElements) image->SetColor(profile.secondColor);
    _trainImg->SetSprite(PortMapWindow::Of(*this).Picture(profile.mainImageName));
    _trainName->SetText(PointerHelper::LoadLocale(profile.nameKey));
}

// Redraws the card from the record, whatever it showed before: each plate is switched on or off
// explicitly, so nothing is left over from the previous state. It also drops the highlight and
// closes an open price, which is how OnMainButtonClick cancels a purchase.
void PortPanelCard::InitializeState() {
    using enum DeliveryState;
    using PointerHelper::LoadLocale;
    const DeliveryUnitSave* unit = Unit();
    if (!unit) return;
    // Refresh compares against this value, so it must match what is drawn below.
    _state = unit->State;
    const bool isAway = unit->State == InProgress || unit->State == Complete;
    _highlite->SetActive(false);
    _buyPlate->GetObject().SetActive(false);
    _lockImg->SetActive(unit->State == Unavailable);
    _trainImg->SetGray(unit->State == Unavailable);
    _defaultPlate->SetActive(!isAway);
    _loadLabel->SetActive(unit->State == Available);
    _headLable->SetActive(isAway);
    _inProgressPlate->SetActive(unit->State == InProgress);
    _isDonePlate->SetActive(unit->State == Complete);
    _speedUp->CleanUp();

    // A vehicle at home shows its speed and has no route, so the rest is only for vehicles that
    // are away.
    if (!isAway)
        return _speedCountText->SetText(fmt::format("{} {}{}", LoadLocale("flash:1615550434"), unit->OriginData.Speed,
                                                    LoadLocale("flash:1615550449")));
    _headLabelText->SetText(LoadLocale("flash:1610705946") + " " + LoadLocale(unit->Home));
    _headCityText->SetText(LoadLocale("flash:1608656414") + " " + LoadLocale(unit->Destination));
    if (unit->State != InProgress) return;
    // The time is read from a fresh lookup at each call, not from `unit`, whose record may be gone
    // by then; in that case it is 0.
    _speedUp->Initialize([this] { return Unit() ? Unit()->SecondsLeft() : 0; }, [this] { OnSpeedUpButtonClick(); });
    // Fills in the countdown and the bar at once; until the next tick they would show old values.
    OnTick();
}

void PortPanelCard::OnTick() {
    const DeliveryUnitSave* unit = Unit();
    if (!unit || unit->State != DeliveryState::InProgress) return;
    // At exactly 0 seconds the card still counts down. Below 0 the service settles the new state
    // first, and the redraw then reads it.
    if (unit->SecondsLeft() < 0) {
        PortManager::Service().RecalculateUnitTimeState(_id);
        return InitializeState();
    }
    _inProgressTimeCounter->SetText(CountedWords::TimeLeft(unit->SecondsLeft()));
    _inProgressTimeBar->SetValue(unit->PartDone());
}

// ---- buttons

void PortPanelCard::OnMainButtonClick() {
    // The tap's meaning depends on the state: a ready vehicle goes on to loading, and a locked one
    // opens its price or, if the price is already open, closes it again. Vehicles that are away
    // ignore it.
    const DeliveryUnitSave* unit = Unit();
    if (!unit) return;
    if (unit->State == DeliveryState::Available)
        PortMapWindow::Of(*this).PrepareDeliveryUnit(_id);
    else if (unit->State == DeliveryState::Unavailable && _buyPlate->GetObject().IsActiveSelf())
        InitializeState();
    else if (unit->State == DeliveryState::Unavailable)
        OpenPricePanel(*unit);
}

void PortPanelCard::OpenPricePanel(const DeliveryUnitSave& unit) {
    _defaultPlate->SetActive(false);
    _buyPlate->GetObject().SetActive(true);
    // The id is copied, so the payment unlocks the vehicle whose price was shown, even if the card
    // holds another one by then.
    _buyPlate->Initialize(unit.OriginData.Cost, [this, id = _id] {
        PortManager::Service().UnlockUnit(id);
        InitializeState();
    });
}

void PortPanelCard::OnSpeedUpButtonClick() {
    PortManager::Service().ForceCompleteDelivery(_id);
    InitializeState();
}

void PortPanelCard::OnCatchButtonClick() {
    const DeliveryUnitSave* unit = Unit();
    if (!unit || unit->State != DeliveryState::Complete) return;
    const WorldName destination = unit->Destination;
    if (destination == WorldManager::CurrentWorldName()) {
        // Passes a copy of the id, which stays valid even if the list is refilled during the call
        // and this card is given another vehicle.
        PortManager::Service().CatchUnitCargo(std::string(_id), _getButton->WorldPosition());
        return;  // the list of vehicles shows the change by itself
    }
    // The window closes before the journey starts, so the coroutine runs on SceneNavigator and
    // gets the destination by value, needing neither card nor record.
    PortMapWindow::Of(*this).CleanUp();
    SceneNavigator::StartCoroutine(PortManager::TravelToDelivery(destination));
}
