/*
 * Switches the quay between the row of boxes and the view that fills a single box. OpenUnitView
 * fills the shared pool and OpenBoxView works with what is in it, so the row has to be opened
 * first for a vehicle. The row's automatic layout is on only in the first view, since the second
 * one positions the boxes itself.
 */
#include "ui/facilities/port/delivery_panel.h"

#include "activities/port_manager.h"
#include "content/addressables/addressable_manager.h"
#include "tutorial/tutorial_port_state.h"
#include "ui/facilities/port/box_view_panel.h"
#include "ui/facilities/port/material_view_panel.h"
#include "ui/facilities/port/port_guidance.h"

void DeliveryPanel::Describe(Fields<DeliveryPanel>& f) {
    f("background", &DeliveryPanel::_background);
    f("boxView", &DeliveryPanel::_boxView);
    f("materialView", &DeliveryPanel::_materialView);
    f("boxRow", &DeliveryPanel::_boxScroll);
    f("boxes", &DeliveryPanel::_boxes);
}

void DeliveryPanel::OpenUnitView(const std::string& choosedUnitId, WorldName choosedDestination) {
    // Started without waiting, so the boxes can be used before the picture arrives.
    if (!_background->Sprite()) Start(LoadBackground());
    // Ends a running slide, which would otherwise go on moving boxes that the row is about to
    // arrange.
    _materialView->CleanUp();
    _materialView->GetObject().SetActive(false);
    _boxView->GetObject().SetActive(true);
    _boxView->Initialize(choosedUnitId, choosedDestination, _boxes);
    _boxScroll->SetEnabled(true);
    // The boxes may still stand where the other view put them.
    _boxScroll->Get<RectTransform>()->MarkForLayout();
}

void DeliveryPanel::OpenBoxView(WorldName destination, const std::string& choosedUnitId, int boxIndex) {
    // Must be off before SelectBox, or the row could overrule the positions given there.
    _boxScroll->SetEnabled(false);
    _boxView->GetObject().SetActive(false);
    _materialView->GetObject().SetActive(true);
    _materialView->SelectBox(destination, choosedUnitId, _boxes.InUse(), boxIndex);
}

void DeliveryPanel::Refresh() {
    // The cargo is fitted first, because the boxes and the view below draw what the records then
    // hold.
    PortManager::Service().FitCargo(_boxView->UnitId());
    for (const Ref<PortElementBox>& box : _boxes.InUse()) box->Reinit();
    _boxView->IsWorking() ? _boxView->ShowTrip() : _materialView->Refresh();
}

/// Loads the picture of the quay, only once the quay is shown, so that the port's travel map opens quickly.
Routine DeliveryPanel::LoadBackground() {
    // CleanUp passes the same BackgroundKey to Release, so the two must stay alike.
    const Sprite* quay = co_await AddressableManager::LoadSprite("PortQuay", BackgroundKey);
    _background->SetSprite(quay);
}

void DeliveryPanel::CleanUp() {
    _materialView->CleanUp();
    if (!_background->Sprite()) return;  // the player did not get as far as the quay
    // Taken off the image before its release; the null sprite also makes the next OpenUnitView
    // load it again.
    _background->SetSprite(nullptr);
    AddressableManager::Release(BackgroundKey);
}

void DeliveryPanel::SetTutorialState(TutorialPortState state, std::function<void()> nextStep) {
    if (state == TutorialPortState::SendClick) return _boxView->PointAtSendButton(std::move(nextStep));
    if (state != TutorialPortState::SelectBox) return _materialView->SetTutorialState(state, std::move(nextStep));
    if (_boxes.InUse().empty()) return;
    const Ref<PortElementBox> box = _boxes.InUse().front();
    // Empties the first box, so that this step starts from a box without cargo.
    PortManager::Service().SetCargo(_boxView->UnitId(), box->Index(), {});
    box->Reinit();
    // PointAt runs the box's click before `nextStep`, so the next step finds the view that the
    // click opened.
    PortGuidance::PointAt(box->GetObject(), FingerPointer::FingerTurn::Bottom, std::move(nextStep),
                          [box] { box->OnClick(); });
}
