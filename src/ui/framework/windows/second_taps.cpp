#include "ui/framework/windows/second_taps.h"

#include <limits>

#include "engine/app/application.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/ui/pointers.h"
#include "ui/framework/lists/row.h"

namespace {
// Seconds for which a thing has to lie there: anywhere, where he has tapped last, and where real money is asked for.
constexpr double ReactionTime = 0.25, SecondTapTime = 0.6, MoneyTime = 1, ScrolledMoneyTime = 0.4;
constexpr double SurpriseTime = 1.5;     // a window's way out, and a second to see that it is gone
constexpr double ConsequenceTime = 1;    // what comes sooner after a touch comes because of it
constexpr double SecondTapPatience = 3;  // how long after a tap another one may still mean the same
constexpr double LookTime = 0.05, KeptTime = 2;
constexpr float SamePlace = 60;  // half a button
constexpr double NotShown = std::numeric_limits<double>::infinity();

bool TakesTaps(const Object& object) {
    return std::ranges::any_of(object.Components(), [](const auto& component) {
        const auto* handler = dynamic_cast<const PointerHandler*>(component.get());
        return handler && handler->PointerKinds() & (KindBit(PointerKind::Click) | KindBit(PointerKind::Press));
    });
}
const Object* TakerOfTaps(const Object* object) {
    while (object && !TakesTaps(*object)) object = object->Parent();
    return object;
}
}  // namespace

void SecondTaps::WindowOpened(bool isLockingCity) {
    SecondTaps& self = Instance();
    if (isLockingCity) self._windowTime = Clock::Get().RealTime();
}

void SecondTaps::OnCreate() {
    HiddenSingleton::OnCreate();
    Application::Get().FrameEnding.Subscribe(this, [this] {
        if (_pictures.empty() || Clock::Get().RealTime() - _lookedAt >= LookTime) Look();
    });
    Input::Get().Stepped.Subscribe(this, [this] { FollowTouches(); });
    Pointers::Get().IsMistaken = [this](const Touch& touch) { return IsMistaken(touch); };
}
void SecondTaps::OnDestroy() {
    if (Pointers::Exists()) Pointers::Get().IsMistaken = {};
}

// ---- what lies where

void SecondTaps::Look() {
    _lookedAt = Clock::Get().RealTime();
    _things.clear();
    const Object *parent = nullptr, *parentsTaker = nullptr;  // neighbours mostly share them
    for (Canvas* canvas : Pointers::Get().Layers()) {
        _targets.clear();
        canvas->CollectTargets(_targets);
        for (const auto& [object, area] : _targets) {
            if (object->Parent() != parent) parentsTaker = TakerOfTaps(parent = object->Parent());
            const Object* taker = TakesTaps(*object) ? object : parentsTaker;
            const bool isKnown = taker && !_things.empty() && _things.back().taker == taker;
            const std::size_t meaning = isKnown ? _things.back().meaning : taker ? Row::MeaningOf(*taker) : 0;
            _things.push_back({taker ? taker : object,
                               meaning,
                               {canvas->ToScreen(area.Min), canvas->ToScreen(area.Max)},
                               taker != nullptr});
        }
    }
    if (!_pictures.empty() && _pictures.back().things == _things) return;
    // Drawn at the end of this frame, it is seen from the next one on.
    Picture picture{NotShown, {}};
    while (_pictures.size() > 1 && _pictures[1].time < _lookedAt - KeptTime) {
        picture.things.swap(_pictures.front().things);  // for its memory
        _pictures.pop_front();
    }
    picture.things = _things;
    _pictures.push_back(std::move(picture));
}

SecondTaps::Thing SecondTaps::ThingAt(const Picture& picture, Vec2 point) {
    for (auto thing = picture.things.rbegin(); thing != picture.things.rend(); ++thing)
        if (thing->area.Contains(point)) return *thing;
    return {};  // the city
}

SecondTaps::Stay SecondTaps::StayAt(Vec2 screenPoint) const {
    const Thing now = ThingAt(_pictures.back(), screenPoint);
    Stay stay{std::min(_pictures.back().time, Clock::Get().RealTime())};
    auto picture = std::next(_pictures.rbegin());
    for (; picture != _pictures.rend() && ThingAt(*picture, screenPoint).IsSame(now); ++picture)
        stay.since = picture->time;
    // A loading screen is nothing to aim at.
    stay.isNew = std::any_of(picture, _pictures.rend(),
                             [&](const Picture& earlier) { return ThingAt(earlier, screenPoint).takesTaps; });
    return stay;
}

// ---- touches

/// Before anybody reacts to them.
void SecondTaps::FollowTouches() {
    for (Picture& picture : _pictures) picture.time = std::min(picture.time, Clock::Get().RealTime());
    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.Phase != TouchPhase::Ended) continue;
        _place = touch.Position;
        _touchTime = touch.Time;
        _hasDragged = Pointers::WayOf({0, 0}, {touch.Reach, 0}) >= Pointers::DragThreshold;
    }
}

bool SecondTaps::IsOwnDoing(double since) const {
    return since >= _touchTime && since - _touchTime < ConsequenceTime;
}

bool SecondTaps::IsMistaken(const Touch& touch) {
    Look();
    if (touch.Phase == TouchPhase::Ended) {
        const Thing now = ThingAt(_pictures.back(), touch.Position);
        return now.taker == _pressed.taker && now.meaning != _pressed.meaning;
    }
    const Stay stay = StayAt(touch.Position);
    const double since = stay.since, seconds = touch.StartTime - since;
    if (touch.Finger >= 0) {  // not only a question
        _pressed = ThingAt(_pictures.back(), touch.Position);
        _pressTime = touch.StartTime;
        _pressedStay = stay;
        _isPressExpected = IsOwnDoing(since);
        _hasScrolled = _hasDragged;
    }
    if (!stay.isNew) return false;
    const bool isAgain =
        !_hasDragged && since - _touchTime < SecondTapPatience && Pointers::WayOf(_place, touch.Position) < SamePlace;
    if (isAgain) return seconds < SecondTapTime;
    const bool isExpected = IsOwnDoing(since) && touch.StartTime - _windowTime >= ReactionTime;
    return !isExpected && seconds < ReactionTime;
}

// ---- money

/// Not asked by a finger, as when a lesson presses a button, it is never too soon.
bool SecondTaps::IsClicking() {
    return std::ranges::any_of(Input::Get().Touches(),
                               [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
}
bool SecondTaps::IsTooSoonForMoney() {
    const SecondTaps& self = Instance();
    const double time = self._hasScrolled ? ScrolledMoneyTime : MoneyTime;
    return IsClicking() && self._pressedStay.isNew && self._pressTime - self._pressedStay.since < time;
}
bool SecondTaps::IsSurprised() {
    const SecondTaps& self = Instance();
    const Stay& stay = self._pressedStay;
    return IsClicking() && stay.isNew && self._pressTime - stay.since < SurpriseTime && !self._isPressExpected;
}
