/*
 * Turns raw pointer events into the events that templates bind. A tap on a spending button goes
 * through the optional check to OnPointerClickEvent, which either acts or shows the shared tip and
 * remembers the terms the player saw. The tip reports its end through a callback, which puts the
 * button back to its usual state. The other handlers are small filters that keep at most what they
 * need to judge the end of a gesture.
 */
#include "ui/framework/tips/pointer_handlers.h"

#include <algorithm>
#include <utility>

#include "economy/account/user_manager.h"
#include "engine/ui/controls/button.h"
#include "foundation/lifecycle/play_state.h"
#include "ui/framework/tips/currency_confirmation_tip.h"
#include "ui/framework/ui_system.h"

namespace {
constexpr unsigned WholeDrag =
    KindBit(PointerKind::BeginDrag) | KindBit(PointerKind::Drag) | KindBit(PointerKind::EndDrag);
// Each colour needs two pictures, such as "button_green" and "button_green_pressed".
void SetColour(Button& button, const std::string& sprite) {
    button.SetSprites(Atlases::Get().Find(sprite), Atlases::Get().Find(sprite + "_pressed"));
}
}  // namespace

// ---- a second tap

void DoubleClickEventHandler::Describe(Fields<DoubleClickEventHandler>& f) {
    f("anchor", &DoubleClickEventHandler::_anchor);
    f.Event("check", &DoubleClickEventHandler::_checkAvailabilityEvent);
    f.Event("confirmed", &DoubleClickEventHandler::_secondaryClickEvent);
}

void DoubleClickEventHandler::OnPointer(const PointerEvent&) {
    if (_checkAvailabilityEvent.HasSubscribers())
        _checkAvailabilityEvent.Raise();
    else
        OnPointerClickEvent();
}

void DoubleClickEventHandler::SetPrice(std::int64_t price) {
    // The price becomes part of the button's purpose, from which the terms for both taps are
    // taken.
    Purpose::SayPrice(GetObject(), price);
    _hasPrice = true;
}

void DoubleClickEventHandler::OnPointerClickEvent() {
    if (!_hasPrice) Log::Error("{} costs something, and nobody has told it how much", GetObject().Name);
    // Must come before `isClicked` is read: CleanUp clears it, so a tap under changed terms counts
    // as a first tap. When the owner has set `isClicked` itself, nothing is being asked and this
    // test is skipped.
    if (_isAsking && !_asked.Hold(Purpose::Of(GetObject()))) CleanUp();  // the player is asked again, for the new terms
    const bool asks = UserManager::Permission().GetPermission(PermissionService::PermissionType::CurrencyConfirmation);
    if (isClicked || !asks || PlayState::IsTutorialActive())
        FinalAction();
    else
        ConfirmationTip();
}

void DoubleClickEventHandler::FinalAction() {
    _secondaryClickEvent.Raise();
    // Also clears an `isClicked` that the owner has set, so the owner sets it again for each
    // action that needs no second tap.
    CleanUp();
}

void DoubleClickEventHandler::ConfirmationTip() {
    // All buttons share one tip, and Initialize first ends its earlier showing, which gives the
    // button that asked before its colours back. The tip may outlast this button, hence the Ref.
    // When the tip goes by itself after its pulses, EndAsking runs too, and the next tap is a
    // first one again.
    UISystem::CurrencyConfirmationTip()->Initialize(_anchor ? *_anchor : *Get<RectTransform>(),
                                                    [self = Ref<DoubleClickEventHandler>(this)] {
                                                        if (self) self->EndAsking();
                                                    });
    isClicked = _isAsking = true;
    _asked = Purpose::Of(GetObject());
    ChangeColour();
}

void DoubleClickEventHandler::ChangeColour() {
    constexpr std::string_view Colours[] = {"button_green", "button_yellow", "button_blue"};
    for (Button* button : GetObject().AllBelow<Button>()) {
        const Image* image = button->Get<Image>();
        const std::string colour = image && image->Sprite() ? image->Sprite()->Name : "";
        // Buttons with any other picture, or none, keep their look and are not remembered.
        if (std::ranges::count(Colours, colour) == 0) continue;
        _colours.emplace_back(button, colour);
        // The new colour always differs from the old: green and blue turn yellow, and yellow turns
        // green.
        SetColour(*button, colour == "button_yellow" ? "button_green" : "button_yellow");
    }
}

void DoubleClickEventHandler::EndAsking() {
    isClicked = _isAsking = false;
    // CleanUp gets here twice, directly and through the tip's callback. The second time the list
    // is already empty and nothing changes.
    for (const auto& [button, colour] : std::exchange(_colours, {}))
        if (button) SetColour(*button, colour);
}

void DoubleClickEventHandler::OnDisable() {
    // Without this test, hiding an idle button would take away the tip that another button is
    // showing.
    if (_isAsking) CleanUp();
}

void DoubleClickEventHandler::CleanUp() {
    EndAsking();
    if (auto* tip = UISystem::CurrencyConfirmationTip()) tip->CleanUp();  // the tip may go first when the game ends
}

// ---- a drag

void DragPointerHandler::Describe(Fields<DragPointerHandler>& f) {
    f.Event("begin", &DragPointerHandler::_onBeginEvent);
    f.Event("dragged", &DragPointerHandler::_onDragEvent);
    f.Event("end", &DragPointerHandler::_onEndEvent);
}

unsigned DragPointerHandler::PointerKinds() const {
    return WholeDrag;
}

void DragPointerHandler::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::BeginDrag) _onBeginEvent.Raise();
    if (event.Kind == PointerKind::Drag) _onDragEvent.Raise();
    // A cancelled drag raises "end" as well, so listeners can undo what they did at "begin".
    if (event.Kind == PointerKind::EndDrag) _onEndEvent.Raise();
}

// ---- a clean tap

void ImmediatePointerHandler::Describe(Fields<ImmediatePointerHandler>& f) {
    f.Event("tap", &ImmediatePointerHandler::_event);
}

unsigned ImmediatePointerHandler::PointerKinds() const {
    // Drags are asked for only to tell a tap from the end of a drag.
    return KindBit(PointerKind::Press) | KindBit(PointerKind::Release) | KindBit(PointerKind::Drag);
}

void ImmediatePointerHandler::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Press) _isCleanTap = true;
    if (event.Kind == PointerKind::Drag) _isCleanTap = false;
    // After a drag the tap stays spoiled until the next press, even if the finger returns to where
    // it began.
    if (event.Kind == PointerKind::Release && _isCleanTap && !event.IsCancelled) _event.Raise();
}

// ---- swipes up and down

void VerticalSweepPointerHandler::Describe(Fields<VerticalSweepPointerHandler>& f) {
    f.Event("up", &VerticalSweepPointerHandler::_upperEvent);
    f.Event("tap", &VerticalSweepPointerHandler::_clickEvent);
    f.Event("down", &VerticalSweepPointerHandler::_downEvent);
}

unsigned VerticalSweepPointerHandler::PointerKinds() const {
    return WholeDrag | KindBit(PointerKind::Click) | KindBit(PointerKind::Drop);
}

void VerticalSweepPointerHandler::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Click) _clickEvent.Raise();
    if (event.Kind == PointerKind::BeginDrag) _onBeginPosition = event.Position;
    // A cancelled swipe leaves the switch as it was.
    if (event.Kind != PointerKind::EndDrag || event.IsCancelled) return;
    // Only the heights at the start and the end count, and an end at the same height counts as
    // down.
    const bool isUp = event.Position.y > _onBeginPosition.y;
    // Stores the new state and raises an event only if it differs from the old one. From the
    // initial "down", a swipe down raises nothing, a swipe up raises "up", and a second swipe up
    // is silent again.
    if (isUp != std::exchange(_isUp, isUp)) (isUp ? _upperEvent : _downEvent).Raise();
}
