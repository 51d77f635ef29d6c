#include "tutorial/engine/tutorial_steps.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <numeric>
#include <stdexcept>
#include <utility>

#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "engine/ui/canvases.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/lookups/texts.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "tutorial/engine/window_guard.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/guidance/ui_drag_blocker.h"
#include "ui/framework/guidance/world_raycast_blocker.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/quests/quest_dialog_window.h"
#include "units/bubbles/unit_notification_component.h"
#include "units/unit_base.h"

namespace {

// `ActWhen` and `ActAfter` drop their action once another city is loaded. The load closes windows and ends placements
// at once, but the steps that wait for such an end are only stopped some frames later.

Routine ActWhen(std::function<bool()> condition, std::function<void()> action) {
    const SameCity city;
    co_await Until(std::move(condition));
    if (city) action();
}

Routine ActAfter(float seconds, std::function<void()> action) {
    const SameCity city;
    co_await Seconds(seconds);
    if (city) action();
}

Collider& TapAreaOf(UnitBase& unit) {
    Collider* area = unit.GetObject().GetBelow<CircleCollider>();
    if (!area) area = unit.GetObject().GetBelow<Collider>();
    if (!area) throw std::runtime_error(fmt::format("unit {} cannot be tapped", unit.UnitData.Id()));
    return *area;
}

/// Points of a building's image that no other building covers, where the tutorial's finger can touch it.
std::vector<Vec2> OpenPlaces(UnitBase& unit) {
    constexpr int Steps = 14;
    std::vector<Vec2> open;
    const auto* outline = unit.GetObject().Get<PolygonCollider>();
    if (!outline) return open;
    const Rect area = outline->Bounds();
    std::vector<Picking::Hit> hits;
    for (int i = 0; i < Steps * Steps; ++i) {
        const Vec2 point = area.Min + area.Size() * (Vec2(i % Steps, i / Steps) + 0.5f) / float(Steps);
        Picking::Get().At(point, Layers::Mask(Layers::Unit), hits);
        std::erase_if(hits, [](const Picking::Hit& hit) { return !dynamic_cast<PolygonCollider*>(hit.collider); });
        if (RaycastSystem::Uppermost(hits) == &unit.GetObject()) open.push_back(point);
    }
    return open;
}

/// Where the tutorial's finger touches a unit, so that it hides little of the unit and nobody takes a neighbour for the
/// target.
Vec2 PlaceToTouch(UnitBase& unit, TutorialSteps::Turn from) {
    const std::vector<Vec2> open = OpenPlaces(unit);
    if (open.empty()) return TapAreaOf(unit).Bounds().Center();
    const Vec2 middle = std::accumulate(open.begin(), open.end(), Vec2(0)) / float(open.size());
    const Vec2 reach = unit.GetObject().Get<PolygonCollider>()->Bounds().Size() / 4.0f;
    const Vec2 wanted = FingerPointer::TapPlace({middle - reach, middle + reach}, from);
    return *std::ranges::min_element(open, {}, [&](Vec2 point) { return glm::distance(point, wanted); });
}

/// Points the tutorial's finger at a unit. The finger lies on the screen and not in the city, so it leaves while the
/// camera moves.
Routine KeepFingerOn(Ref<UnitBase> target, TutorialSteps::Tap tap) {
    co_await Seconds(tap.FingerDelay);
    if (!target) co_return;
    const Vec2 touched = PlaceToTouch(*target, tap.From);
    Vec2 last{0, 0};
    for (bool isShown = false; target;) {
        const Vec2 place = UiHelper::WorldPositionToUiPosition(touched);
        if (glm::distance(place, last) > (isShown ? 10.0f : 1.0f)) {
            if (std::exchange(isShown, false)) FingerPointer::CleanUp();
            last = place;
        } else if (TutorialSteps::BringIntoSight(touched)) {
            co_await Seconds(1);  // for the flight, which would otherwise begin anew in each frame
        } else if (!std::exchange(isShown, true)) {
            FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, place, tap.From, true);
        }
        co_await NextFrame();
    }
}

/// The edge of the screen for a tutorial's message: the wanted one, or the one opposite if the message covers less of
/// the target and its finger there.
TutorialSteps::Position ClearOf(const RectTransform& target, TutorialSteps::Position wanted) {
    using enum TutorialSteps::Position;
    if (wanted != Top && wanted != Bottom) return wanted;
    constexpr float MessageHeight = 0.25f, FingerHeight = 0.12f;  // as parts of the screen's height
    const Rect screen = UISystem::Canvas().RectTransform().WorldBounds(), area = target.WorldBounds();
    const auto reach = [&](float distance) {
        return std::max(0.0f, MessageHeight + FingerHeight - distance / screen.Size().y);
    };
    const float atTop = reach(screen.Max.y - area.Max.y), atBottom = reach(area.Min.y - screen.Min.y);
    const bool isWorse = wanted == Top ? atTop > atBottom : atBottom > atTop;
    return isWorse ? (wanted == Top ? Bottom : Top) : wanted;
}

/// The side from which the tutorial's finger points at its target, so that its whole hand can be seen.
TutorialSteps::Turn SideWithRoom(const RectTransform& target) {
    using Turn = TutorialSteps::Turn;
    const Rect screen = UISystem::Canvas().RectTransform().WorldBounds();
    const Vec2 place = (target.WorldBounds().Center() - screen.Center()) / screen.Size();
    if (place.x > 0.35f) return Turn::Left;
    return place.y < -0.3f ? Turn::Top : Turn::Bottom;
}

}  // namespace

// ---- going on

void TutorialSteps::StopWaiting() {
    StopTimer();
    _routines.StopAll();
}

TutorialSteps::Action TutorialSteps::DuringState(Action action) {
    const Ref<ITutorialTimeline> timeline = TutorialManager::Timeline();
    // `city` keeps a tutorial's step from going on after a journey to another city. The journey closes the windows that
    // steps wait for, and the step's next window would stay open over the new city.
    return [timeline, city = SameCity(), state = TutorialManager::StateIndex(), action = std::move(action)] {
        if (!city || !timeline || timeline->StateIndex() != state) return;
        try {
            action();
        } catch (const std::exception& e) {
            Log::Error("{}", e.what());
            if (timeline && timeline->StateIndex() == state) timeline->Complete();
        }
    };
}

TutorialSteps::Action TutorialSteps::Advance() {
    return DuringState([] { TutorialManager::Timeline()->NextStep(); });
}

TutorialSteps::Action TutorialSteps::Finish() {
    return DuringState([] { TutorialManager::Timeline()->Complete(); });
}

void TutorialSteps::StartTimer(Action callback, float seconds) {
    StopTimer();
    _timerData = Timer::StartTimer(this, std::move(callback), seconds, 0);
}

void TutorialSteps::StopTimer() {
    if (_timerData) Timer::StopTimer(std::exchange(_timerData, nullptr));
}

void TutorialSteps::When(std::function<bool()> condition, Action action) {
    _routines.Start(ActWhen(std::move(condition), std::move(action)));
}

void TutorialSteps::WhenOpen(const ComponentType& window, Action action) {
    BlockAll();
    When([&window] { return WindowGuard::IsOpen(window) || !WindowGuard::IsAskedFor(window); },
         [&window, action = std::move(action), giveUp = Finish()] {
             WindowGuard::IsOpen(window) ? action() : giveUp();
         });
}

// ---- the screen

bool TutorialSteps::BringIntoSight(Vec2 worldPoint) {
    constexpr float FlightSeconds = 0.5f;
    CameraControlBase& camera = InteractionSystem::CameraControl();
    const Rect screen{{0, 0}, Canvases::Get().ScreenSize()};
    if (screen.Contains(camera.WorldToScreenPoint(worldPoint)) || !Input::Get().Touches().empty()) return false;
    camera.ResetAim();  // or the camera would drop a second flight to the same place
    camera.AimMovement({.TargetPosition = worldPoint, .Duration = FlightSeconds});
    return true;
}

void TutorialSteps::CleanUp() {
    FingerPointer::CleanUp();
    UiArrowService::Reset();
    WorldArrowService::Reset();
    WorldRaycastBlocker::Reset();
    UISystem::UiDragBlocker()->Reset();
    UISystem::UiRaycastBlocker().Reset();
}

void TutorialSteps::BlockAll() {
    CleanUp();
    UISystem::UiRaycastBlocker().BlockAll();
}

void TutorialSteps::ShowMessage(const char* key, Position position, Action onTap, bool isTapAnywhere, Speaker speaker) {
    ClearMessage();
    TutorialMessageWindow::Params params(PointerHelper::LoadLocale(key));
    params.Position = position;
    params.OnClickAction = std::move(onTap);
    params.IsTapAnywhere = isTapAnywhere;
    params.Portret = speaker;
    WindowManager::AddUnique<TutorialMessageWindow>(WindowPriority::OverOtherWindows, std::move(params));
}

void TutorialSteps::ClearMessage() {
    if (WindowManager::IsWindowOpen<TutorialMessageWindow>()) WindowManager::Get<TutorialMessageWindow>()->CleanUp();
}

// ---- steps

void TutorialSteps::ShowDialog(int dialogId, Action onClose) {
    BlockAll();
    QuestDialogWindow::Params params;
    params.Quest.DialogId = dialogId;
    params.OnCloseEvent = onClose;
    const ComponentType& dialog = TypeOfComponent<QuestDialogWindow>();
    const Action whenOpen = DuringState([this, &dialog, onClose] {
        When([&dialog] { return WindowGuard::IsOpen(dialog); }, CleanUp);
        When([&dialog] { return !WindowGuard::IsAskedFor(dialog); }, onClose);  // the dialog has failed to open
    });
    WindowManager::AddQueue(dialog, WindowPriority::High, std::move(params));
    whenOpen();
}

void TutorialSteps::ShowDialogAfterReward(int dialogId, Action onClose) {
    constexpr float RewardSeconds = 1.6f;  // until the reward has flown to its counter
    BlockAll();
    StartTimer(DuringState([=, this] { ShowDialog(dialogId, onClose); }), RewardSeconds);
}

void TutorialSteps::Tell(const char* key, Position position, float seconds) {
    BlockAll();
    ShowMessage(key, position, Advance());
    if (seconds > 0) StartTimer(Advance(), seconds);
}

void TutorialSteps::TellLast(const char* key, Position position) {
    BlockAll();
    ShowMessage(key, position, Finish());
}

void TutorialSteps::Ask(const char* key, Position position, const std::function<void(Action)>& allow,
                        std::optional<float> fingerDelay) {
    if (key) ClearMessage();
    BlockAll();
    const Action point = DuringState([&] {
        Object* target = UISystem::UiRaycastBlocker().Target();
        if (!target) return Advance()();  // the window has no element to tap at present
        RectTransform& area = *RectTransform::Of(*target);
        const Position clear = ClearOf(area, position);
        if (key) ShowMessage(key, clear);
        if (fingerDelay)
            FingerPointer::PlayAnimation(FingerPointer::FingerType::Tap, area, SideWithRoom(area), true, *fingerDelay);
    });
    allow(Advance());
    point();
}

void TutorialSteps::AimAt(UnitBase& unit, Action onArrival, float flightSeconds) {
    BlockAll();
    CameraControlBase& camera = InteractionSystem::CameraControl();
    camera.ResetAim();
    camera.AimMovement({TapAreaOf(unit).Bounds().Center(), flightSeconds});
    // Waits for as long as the camera's flight takes. The camera's own callback would be dropped by another flight.
    _routines.Start(ActAfter(flightSeconds, std::move(onArrival)));
}

void TutorialSteps::FocusOnUnit(UnitBase& unit, Tap tap, Action onTap) {
    AimAt(unit, [this, target = Ref<UnitBase>(&unit), tap, onTap = std::move(onTap)] {
        if (target) AllowUnit(*target, tap, onTap);
    });
}

void TutorialSteps::PointAt(UnitBase& unit, Tap tap) {
    _routines.Start(KeepFingerOn(&unit, tap));
}

void TutorialSteps::AllowUnit(UnitBase& unit, Tap tap, Action onTap) {
    CleanUp();
    WorldRaycastBlocker::Objects allowed{&unit.GetObject()};
    if (unit.NotificationComponent && unit.NotificationComponent->ExistingView())
        allowed.emplace_back(unit.NotificationComponent->View());
    WorldRaycastBlocker::BlockAllExcept(tap.IsReal, DuringState(std::move(onTap)), std::move(allowed),
                                        &TapAreaOf(unit));
    PointAt(unit, tap);
}
