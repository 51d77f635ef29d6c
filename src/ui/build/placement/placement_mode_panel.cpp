/*
 * Puts a ring and then up to four buttons on the unit that is being placed, and passes taps on the
 * buttons to the pick-up services. `StartFilled` starts the ring, which `OnUpdate` fills.
 * `SetActiveConfirmCancelButtons` asks which buttons apply, lets `ApplyChanges` switch them, and
 * then has the shown ones fly out the first time or fade in later. `_activeSelf` tells these two
 * cases apart until `CleanUp` clears it. For tutorials, `SetTutorial` points a finger or an arrow
 * at one button and can block all other taps.
 */
#include "ui/build/placement/placement_mode_panel.h"

#include <algorithm>
#include <glm/common.hpp>
#include <span>
#include <utility>

#include "engine/core/clock.h"
#include "foundation/lookups/texts.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "placement/obstacles.h"
#include "placement/pick_up_action_service.h"
#include "placement/pick_up_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/placement/placement_mode_service.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/finger_pointer.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/unit_base.h"

namespace {

/// How the first button flies out of a building when there are 1, 2, 3 or 4 buttons: along so many points of its path,
/// in so many seconds. Each further button starts a step later; all arrive together.
struct ButtonFlight {
    std::size_t points;
    float seconds;
};
// The entry for n buttons is at n - 1, so a fifth button would need a fifth entry. Each time must
// be longer than 0.2 * (n - 1) seconds, and each path needs at least n + 1 points, or the last
// button has no time or no way left. With 3 buttons the flights start at 0, 0.2 and 0.4 seconds,
// and last 0.6, 0.4 and 0.2.
constexpr ButtonFlight ButtonFlights[] = {{3, 0.3f}, {4, 0.4f}, {5, 0.6f}, {5, 0.8f}};
constexpr float ButtonFlightStep = 0.2f;

// The camera size at which the canvas has scale 1. At size 10 the scale is 2, so the buttons look
// equally large on the screen.
constexpr float CameraSizeOfTemplate = 5;

// A button's parent is what gets shown, moved, scaled and faded; the group for fading is added if
// the parent has none.
CanvasGroup& HolderOf(const Object& button) {
    return button.Parent()->GetOrAdd<CanvasGroup>();
}

/// Moves the view when a unit's buttons would lie off the screen or under the counters. The buttons take precedence
/// when they and a high building do not both fit.
void BringIntoView(const UnitBase& unit) {
    constexpr Rect Room{{-2.5f, -2}, {2.5f, 2.9f}};   // for the building, its buttons, and the counters above them
    if (TutorialManager::IsTutorialActive()) return;  // a tutorial leads the view itself
    CameraControlBase& camera = InteractionSystem::CameraControl();
    const float size = camera.OrthographicSize(), zoom = size / CameraSizeOfTemplate;
    // `edge` is half of the visible area in world units, since the orthographic size is half of
    // the view's height.
    const Vec2 edge(size * camera.GetCamera()->Aspect(), size), place = unit.UnitView->PointerPosition();
    const Vec2 foot =
        unit.Root().WorldPosition() + VectorExtension::toWorldDimension(unit.ReplaceComponent->UnitSize());
    const Vec2 offset = place - camera.Position(), above = Room.Max * zoom;
    // The lower bound follows the building's foot, but lies at least 2 * zoom below the pointer
    // position. It goes down no further than one screen height below the upper bound. At size 5
    // that keeps it between -7.1 and -2.
    const Vec2 below(Room.Min.x * zoom, std::clamp(foot.y - place.y, above.y - 2 * size, Room.Min.y * zoom));
    // The first term is what sticks out at the top and right, the second what sticks out at the
    // bottom and left. At size 5, a unit 3 above the camera gives 3 + 2.9 - 5, so the view moves
    // up by 0.9. If the height was cut to exactly one screen, the two terms together align the
    // upper bound with the screen's edge, which is how the buttons win over the building.
    const Vec2 shift = glm::max(offset + above - edge, Vec2(0)) + glm::min(offset + below + edge, Vec2(0));
    if (shift == Vec2(0)) return;
    camera.ResetAim();
    camera.AimMovement({.TargetPosition = camera.Position() + shift, .Duration = 0.3f});
}

}  // namespace

void PlacementModePanel::OnLateUpdate() {
    // The scale follows the zoom only while the ring or the buttons are in use.
    if (_activeSelf || !_isFilled)
        _canvas->SetScale(InteractionSystem::CameraControl().OrthographicSize() / CameraSizeOfTemplate);
}

// ---- the ring

void PlacementModePanel::StartFilled(const UnitBase& unitBase) {
    GetObject().SetWorldPosition(unitBase.UnitView->PointerPosition());
    if (unitBase.NotificationComponent) unitBase.NotificationComponent->SetActivity(false);
    _elevateStatusBarRoot->SetActive(true);
    _elevateStatusBarFilledImage->SetFill(_filledCoef = 0);
    _isFilled = false;
}

void PlacementModePanel::OnUpdate() {
    constexpr float FillInASecond = 2.25f, EndsAt = 1.3f;  // the full ring is seen for a moment
    if (_isFilled) return;
    _elevateStatusBarFilledImage->SetFill(std::min(_filledCoef, 1.0f));
    // The ring is full after 1 / 2.25, about 0.44 seconds, and `FinishFilled` is called after
    // about 0.58. The fill shown is capped at 1 because the counter runs on to 1.3.
    _filledCoef += Clock::Get().FrameTime() * FillInASecond;
    if (_filledCoef > EndsAt) FinishFilled();
}

void PlacementModePanel::FinishFilled() {
    if (TutorialManager::IsTutorialActive()) return;
    _elevateStatusBarRoot->SetActive(false);
    _isFilled = true;
}

// ---- the buttons

void PlacementModePanel::SetActiveConfirmCancelButtons(const UnitBase* unitBase, UnitCreationType unitCreationType) {
    if (!unitBase) return;
    const auto isGuidedShown = [this] { return _guidedButton && _guidedButton->Parent()->IsActiveSelf(); };
    // Must be read before `ApplyChanges`, which switches the buttons' parents on and off.
    const bool wasGuidedShown = isGuidedShown();
    const Holders holders = ApplyChanges(PlacementModeService::InteractivityState(unitCreationType, *unitBase));
    if (!wasGuidedShown && isGuidedShown()) PointFinger();  // the finger had gone with the button
    const Vec2 place = unitBase->UnitView->PointerPosition();
    // Moves the view only if the unit has changed its place. Otherwise the player has moved the view on purpose.
    if (!_activeSelf || place != GetObject().WorldPosition()) BringIntoView(*unitBase);
    GetObject().SetWorldPosition(place);
    // Only the first call after a `CleanUp` lets the buttons fly. While they still do, a later
    // call doesn't fade them in, since that would set their alpha back to 0 and compete with the
    // flight's own fading.
    if (!std::exchange(_activeSelf, true))
        FlyOut(holders);
    else if (!_sequenceMove.IsPlaying())
        FadeIn(holders);
}

PlacementModePanel::Holders PlacementModePanel::ApplyChanges(const PlacementModeService::Interactivity& interactivity) {
    // The order of the calls below is the order in which the buttons start, and so decides where
    // each one ends on the path.
    Holders shown;
    const auto apply = [&](const Ref<Object>& button, bool isShown) {
        button->Parent()->SetActive(isShown);
        if (isShown) shown.push_back(&HolderOf(*button));
    };
    apply(_confirmButton, interactivity.Confirmatory);
    // During a tutorial the other three buttons are left as they are, so the list holds the
    // confirm button at most.
    if (!TutorialManager::IsTutorialActive()) {
        apply(_stashToStockButton, interactivity.Cumulative);
        apply(_deleteButton, interactivity.Removable);
        apply(_rotateButton, interactivity.Rotatable);
    }
    _back->SetActive(!shown.empty());
    return shown;
}

void PlacementModePanel::BringUnitIntoView() const {
    if (const UnitBase* unit = PickUpManager::ActiveUnitBase(); unit && _activeSelf) BringIntoView(*unit);
}

void PlacementModePanel::HideButtons() {
    for (const Ref<Object>& button : {_confirmButton, _stashToStockButton, _deleteButton, _rotateButton})
        button->Parent()->SetActive(false);
    _back->SetActive(false);
}

void PlacementModePanel::FlyOut(const Holders& holders) {
    constexpr float NearlyThere = 0.8f;
    if (holders.empty()) return;
    const auto [points, seconds] = ButtonFlights[holders.size() - 1];
    // All buttons share one path, chosen by their number. An empty list has returned above, so the
    // index can't wrap around.
    const std::span<const Vec2> path = _layoutPaths.at(holders.size() - 1);
    _sequenceDefault.Kill();
    _sequenceMove.Kill();
    _sequenceMove = Sequence();
    for (std::size_t i = 0; i < holders.size(); ++i) {
        CanvasGroup& holder = *holders[i];
        const float delay = ButtonFlightStep * float(i);
        holder.GetObject().SetPosition(path.front());
        holder.GetObject().SetScale(1);
        holder.SetAlpha(0);
        // Point 0 is the start and already set. With 2 buttons, `points` is 4: the first flies
        // through points 1 to 3, the second through 1 and 2, so each stops one point before its
        // predecessor. The minimum keeps `first` within a path that is shorter than the table
        // says.
        const auto way = path.first(std::min(points - i, path.size())).subspan(1);
        _sequenceMove.Insert(delay, MoveAlong(holder, way, seconds - delay));
        _sequenceMove.Insert(delay, FadeTo(holder, 1, seconds - delay));
    }
    // Buttons that still lie unseen on the unit must not take a tap that is meant for the unit.
    _buttons->BlocksPointers = false;
    // With 3 buttons, taps count again after 0.48 of the 0.6 seconds.
    _sequenceMove.CallAt(seconds * NearlyThere, [this] { _buttons->BlocksPointers = true; }).EndWith(*this);
    if (holders.size() == 1 && TutorialManager::IsTutorialActive())
        _sequenceMove.OnComplete([this] { StartConfirmIdle(); });
}

void PlacementModePanel::FadeIn(const Holders& holders) {
    // Ends a fade that is still running, which would otherwise drive the same alpha as the new
    // one.
    _sequenceDefault.Kill();
    _sequenceDefault = Sequence();
    for (CanvasGroup* holder : holders) {
        holder->SetAlpha(0);
        _sequenceDefault.Insert(0, FadeTo(holder, 1, 0.3f));
    }
}

void PlacementModePanel::StartConfirmIdle() {
    Object& holder = *_confirmButton->Parent();
    // The height at which the path for a single button ends. Each round rises by 0.7 and comes
    // back to this height in 3.2 seconds, so the loop repeats without a jump.
    const float y = _layoutPaths.front().back().y;
    _idleElement.Kill();
    _idleElement = Sequence()
                       .Append(MoveTo(holder, OnlyY(y + 0.7f), 1.2f).Ease(Ease::OutBack))
                       .Join(ScaleTo(holder, 1.05f, 1.2f))
                       .Append(MoveTo(holder, OnlyY(y), 2).Ease(Ease::InBack))
                       .Join(ScaleTo(holder, 1, 0.8f))
                       .Loop();
}

void PlacementModePanel::CleanUp() {
    _idleElement.Kill();
    _sequenceMove.Kill();
    // Lets the next `SetActiveConfirmCancelButtons` start with a flight again.
    _activeSelf = false;
    HideButtons();
    // Takes the finger away only if this panel guides to a button, since others use the same
    // pointer.
    if (std::exchange(_guidedButton, {})) FingerPointer::CleanUp();
}

void PlacementModePanel::ConfirmAction() {
    // The callback stays for another try if the confirmation fails. It is taken out before it
    // runs, so it runs once, and can itself set up the next tutorial step without that step's
    // callback being lost.
    if (PickUpActionService::Confirm())
        if (const auto callback = std::exchange(_tutorialCallBackOnConform, {})) callback();
}
void PlacementModePanel::RotateAction() {
    PickUpManager::RotateUnit();
}
void PlacementModePanel::RemoveAction() {
    PickUpActionService::Remove();
}
void PlacementModePanel::CancelAction() {
    PickUpManager::CancelPickup();
    PickUpActionService::Cancel();
}
void PlacementModePanel::StashToStockAction() {
    PickUpActionService::StashToStock();
}

// ---- for tutorials

Object& PlacementModePanel::ButtonOf(Buttons button) const {
    // The enum's value is the index, so this order must match that of `Buttons`.
    const Ref<Object> buttons[] = {_confirmButton, _rotateButton, _deleteButton, _stashToStockButton};
    return *buttons[int(button)];
}

void PlacementModePanel::SetTutorial(TutorialParams params) {
    Object& button = ButtonOf(params.ButtonForFocus);
    std::vector<Ref<Object>> focused{&button};
    if (params.ButtonForFocus == Buttons::Confirm) {
        _confirmTutorialButton->SetActive(params.BlockRaycast);
        focused.push_back(_confirmTutorialButton);
    }
    // With blocked taps the callback belongs to the blocker and runs on the permitted tap.
    // Without, it waits for the next successful `ConfirmAction`.
    if (params.BlockRaycast)
        BlockAllExcept(std::move(focused), std::move(params.ClickCallback));
    else if (params.ClickCallback)
        _tutorialCallBackOnConform = std::move(params.ClickCallback);

    if (!TutorialManager::IsTutorialActive())
        return UiArrowService::SetArrowOnTarget(UiArrow::Turn::Top, *RectTransform::Of(button), true);
    // The button and the delay are kept, so that the finger can be shown again when the button
    // comes back after having been hidden.
    _guidedButton = &button;
    _tapFingerDelay = float(params.TapFingerDelay);
    PointFinger();
}

void PlacementModePanel::PointFinger() const {
    FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, *RectTransform::Of(*_guidedButton),
                                 FingerPointer::FingerTurn::Bottom, true, _tapFingerDelay);
}

void PlacementModePanel::BlockAllExcept(std::vector<Ref<Object>> allowed, std::function<void()> callback) {
    // Holds the overlay and the callback itself instead of `this`. The overlay is tested only
    // after the callback has run, as that may have changed the scene.
    auto onClick = [overlay = _confirmTutorialButton, callback = std::move(callback)] {
        PickUpActionService::Confirm();
        if (callback) callback();
        if (overlay) overlay->SetActive(false);
    };
    UISystem::UiRaycastBlocker().UiBlockAllExcept(false, std::move(onClick), RaycastBlocker::BlockMode::WorldUiMode,
                                                  std::move(allowed));
    UISystem::UiRaycastBlocker().SetRefusalCallback([] {
        // Without a unit in hand there is no place to explain, and nothing is said.
        if (const UnitBase* unit = PickUpManager::ActiveUnitBase())
            Obstacles::Tell(PickUpManager::RelevantGridPosVector2(), unit->ReplaceComponent->UnitSize(),
                            PointerHelper::LoadLocale("editMode:moveLater"));
    });
}

void PlacementModePanel::Describe(Fields<PlacementModePanel>& f) {
    using P = PlacementModePanel;
    f.Base<PanelBase>();
    f("confirm", &P::_confirmButton);
    f("confirmTutorial", &P::_confirmTutorialButton);
    f("delete", &P::_deleteButton);
    f("rotate", &P::_rotateButton);
    f("stashToStock", &P::_stashToStockButton);
    f("buttons", &P::_buttons);
    f("back", &P::_back);
    f("canvas", &P::_canvas);
    f("ring", &P::_elevateStatusBarRoot);
    f("ringFill", &P::_elevateStatusBarFilledImage);
    f("paths", &P::_layoutPaths);
    f.Method("ConfirmAction", &P::ConfirmAction);
    f.Method("RotateAction", &P::RotateAction);
    f.Method("RemoveAction", &P::RemoveAction);
    f.Method("StashToStockAction", &P::StashToStockAction);
}
