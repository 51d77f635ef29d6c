#include "ui/framework/windows/second_taps.h"

#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointers.h"
#include "ui/framework/ui_system.h"

namespace {
constexpr double DoubleTapTime = 0.4, ReactionTime = 0.25;
constexpr double SurpriseTime = 1.5;  // the window's way out, and a second to see that it is gone
constexpr float SamePlace = 60;       // half a button

bool TakesTaps(const Object& object) {
    return std::ranges::any_of(object.Components(), [](const auto& component) {
        const auto* handler = dynamic_cast<const PointerHandler*>(component.get());
        return handler && handler->PointerKinds() & (KindBit(PointerKind::Click) | KindBit(PointerKind::Press));
    });
}
bool IsSince(double time, double seconds) {
    return time >= 0 && Clock::Get().RealTime() - time < seconds;
}
}  // namespace

void SecondTaps::WindowOpened(bool isLockingCity) {
    SecondTaps& self = Instance();
    if (isLockingCity) self._windowTime = Clock::Get().RealTime();
}

void SecondTaps::WindowCloses(const Object& window) {
    SecondTaps& self = Instance();
    const bool isTapped = !window.AllBelow<Button>().empty();  // the loading screen is not
    if (isTapped && !IsSince(self._tapTime, ReactionTime)) self._surpriseTime = Clock::Get().RealTime();
}

bool SecondTaps::IsMeantForGoneWindow() {
    return IsSince(Instance()._surpriseTime, SurpriseTime);
}

void SecondTaps::OnCreate() {
    HiddenSingleton::OnCreate();
    Input::Get().Stepped.Subscribe(this, [this] { FollowTouches(); });
}

const Object* SecondTaps::TargetAt(Vec2 screenPoint) const {
    for (const Object* hit : Pointers::Get().At(screenPoint)) {
        if (_cover && hit == &_cover->GetObject()) continue;
        for (const Object* at = hit; at; at = at->Parent())
            if (TakesTaps(*at)) return at;
        return hit;
    }
    return nullptr;
}

/// Before anybody reacts to them.
void SecondTaps::FollowTouches() {
    for (const Touch& touch : Input::Get().Touches()) {
        // What was tapped has moved a little, and the finger has followed it.
        if (touch.Phase == TouchPhase::Began && IsCovered(touch.Position) && !IsSince(_windowTime, ReactionTime) &&
            IsSameAgain(touch.Position))
            _cover->GetObject().SetActive(false);
        if (touch.Phase == TouchPhase::Began && !IsCovered(touch.Position)) {
            _finger = touch.Finger;
            _place = touch.Position;
            _target = TargetAt(_place);
            _tapTime = -1;
        } else if (touch.Phase == TouchPhase::Ended && touch.Finger == _finger) {
            _finger = -1;
            _isRenewed = _wasGone = false;
            if (Pointers::WayOf(_place, touch.Position) < Pointers::DragThreshold) _tapTime = Clock::Get().RealTime();
        }
    }
}

bool SecondTaps::IsCovered(Vec2 screenPoint) const {
    if (!_cover || !_cover->GetObject().IsActive()) return false;
    const std::vector<Object*> hits = Pointers::Get().At(screenPoint);
    return !hits.empty() && hits.front() == &_cover->GetObject();
}

bool SecondTaps::IsSameAgain(Vec2 screenPoint) const {
    const bool isBackTooSoon = _wasGone && IsSince(_tapTime, ReactionTime);
    return TargetAt(screenPoint) == _target && !_isRenewed && !isBackTooSoon;
}

void SecondTaps::OnLateUpdate() {
    // A finger that is down already means what it has pressed.
    const bool isFree = std::ranges::all_of(Input::Get().Touches(), [](const Touch& touch) {
        return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled;
    });
    if (!isFree || !CoverWhatIsNew())
        if (_cover) _cover->GetObject().SetActive(false);
}

bool SecondTaps::CoverWhatIsNew() {
    const Rect screen = UISystem::Canvas().RectTransform().Local();
    if (IsSince(_windowTime, ReactionTime)) {
        Cover(screen);
        return true;
    }
    if (!IsSince(_tapTime, DoubleTapTime)) return false;
    _wasGone = _wasGone || TargetAt(_place) != _target;
    if (IsSameAgain(_place)) return false;
    const Vec2 place = UISystem::Canvas().Canvas().FromScreen(_place);
    Cover({place - SamePlace, place + SamePlace});
    return true;
}

void SecondTaps::Cover(const Rect& area) {
    if (!_cover) {
        Object& cover = UISystem::Canvas().GameObject().AddChild("secondTaps");
        _cover = &cover.Add<RectTransform>();
        cover.Add<Image>();
    }
    _cover->Cover(area);
    _cover->GetObject().SetLast();
    _cover->GetObject().SetActive(true);
}
