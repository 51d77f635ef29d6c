#include "ui/framework/windows/second_taps.h"

#include <limits>

#include "engine/app/application.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/pointers.h"
#include "interaction/interaction_system.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window.h"
#include "units/unit_base.h"

namespace {
// Seconds for which a button or a row has to lie in its place before it takes a tap: anywhere; where the player has
// tapped last; where it costs real money; and where it costs real money but the player has scrolled to it.
constexpr double ReactionTime = 0.25, SecondTapTime = 0.6, MoneyTime = 1, ScrolledMoneyTime = 0.4;
constexpr double DoubleTapTime = 0.35;   // from the first touch of a double tap to the second one
constexpr double SurpriseTime = 1.5;     // a window's way out, and a second to see that it is gone
constexpr double ConsequenceTime = 1;    // what appears sooner after a touch appears because of it
constexpr double SecondTapPatience = 3;  // how long after a tap another one may still be meant for the same thing
constexpr double LookTime = 0.05, KeptTime = 2;
constexpr float SamePlace = 60;  // half the size of a button
constexpr float Aside = 45;      // who taps so much farther off a button's middle has not seen the button move
constexpr double Never = std::numeric_limits<double>::infinity();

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

/// Whether the building being placed lies at this point of the screen: a tap on it does nothing, and the player may
/// take hold of it again at once.
bool IsCarried(Vec2 screenPoint) {
    std::vector<Picking::Hit> units;
    Picking::Get().At(InteractionSystem::CameraControl().ScreenToWorldPoint(screenPoint), Layers::Mask(Layers::Unit),
                      units);
    return std::ranges::any_of(units, [](const Picking::Hit& hit) {
        const auto* unit = hit.object->Get<UnitBase>();
        return unit && unit->ReplaceComponent && unit->ReplaceComponent->IsPicked;
    });
}
}  // namespace

void SecondTaps::WindowOpened(bool isLockingCity) {
    SecondTaps& self = Instance();
    if (!isLockingCity) return;
    self._windowTime = Clock::Get().RealTime();
    Input::Get().Cancel();  // what a finger holds goes back, and is not dropped behind the window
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
    const Object *parent = nullptr, *parentsTaker = nullptr;  // kept, since neighbours mostly share them
    for (Canvas* canvas : Pointers::Get().Layers()) {
        _targets.clear();
        canvas->CollectTargets(_targets);
        for (const auto& [object, area] : _targets) {
            if (object->Parent() != parent) parentsTaker = TakerOfTaps(parent = object->Parent());
            const Object* taker = TakesTaps(*object) ? object : parentsTaker;
            if (!taker && !canvas->FillsScreen) continue;  // signs in the city count as a part of the city
            const bool isKnown = taker && !_things.empty() && _things.back().taker == taker;
            const auto* button = taker ? taker->Get<Button>() : nullptr;
            _things.push_back({taker ? taker : object,
                               isKnown ? _things.back().what
                               : taker ? Purpose::Of(*taker).What
                                       : 0,
                               {canvas->ToScreen(area.Min), canvas->ToScreen(area.Max)},
                               taker != nullptr,
                               taker && taker->Get<BlockGaps>(),
                               button && button->Work == "close"});
        }
    }
    if (!_pictures.empty() && _pictures.back().things == _things) return;
    // Lets the next frame note since when the player sees this screen, which is drawn only at the end of the present
    // one.
    Picture picture{Never, {}};
    while (_pictures.size() > 1 && _pictures[1].time < _lookedAt - KeptTime) {
        picture.things.swap(_pictures.front().things);  // to use its memory again
        _pictures.pop_front();
    }
    picture.things = _things;
    _pictures.push_back(std::move(picture));
}

SecondTaps::Thing SecondTaps::ThingAt(const Picture& picture, Vec2 point, bool isThroughBlock) {
    for (auto thing = picture.things.rbegin(); thing != picture.things.rend(); ++thing)
        if (thing->area.Contains(point) && !(isThroughBlock && thing->isBlock)) return *thing;
    return {};  // nothing but the city
}

// ---- touches

Vec2 SecondTaps::Aim(Vec2 finger) const {
    const std::vector<Object*> hits = Pointers::Get().At(finger);
    const Object* taker = hits.empty() ? nullptr : TakerOfTaps(hits.front());
    if (!taker || ThingAt(_pictures.back(), finger).taker == taker) return finger;
    const auto thing = std::ranges::find(_pictures.back().things, taker, &Thing::taker);
    if (thing == _pictures.back().things.end()) return finger;
    const Vec2 edge = thing->area.Size() * 0.1f;  // the button shrinks while it is pressed
    return glm::clamp(finger, thing->area.Min + edge, thing->area.Max - edge);
}

SecondTaps::Tap SecondTaps::TapOf(const Touch& touch) const {
    const Thing now = ThingAt(_pictures.back(), touch.Position);
    Tap tap{touch, now.taker};
    if (now.taker) {
        tap.terms = Purpose::Of(*now.taker);
        tap.work = Purpose::WorkOf(*now.taker, tap.terms);
        tap.aside = Pointers::WayOf(now.area.Center(), touch.Position);
        tap.isOnCross = now.isCross;
    }
    const auto earlierThing = [&](const Picture& earlier) { return ThingAt(earlier, touch.Position, !now.isBlock); };
    tap.since = std::min(_pictures.back().time, Clock::Get().RealTime());
    auto picture = std::next(_pictures.rbegin());
    for (; picture != _pictures.rend() && earlierThing(*picture).IsSame(now); ++picture) tap.since = picture->time;
    // Counts the tapped thing as new, so that a tap too soon does nothing, if another thing that took taps lay in its
    // place before: the finger may have been meant for that one. Loading screens take no taps, so nobody has aimed at
    // them.
    const auto wasThere = [&](bool Thing::*kind) {
        return std::any_of(picture, _pictures.rend(),
                           [&](const Picture& earlier) { return earlierThing(earlier).*kind; });
    };
    tap.isNew = wasThere(&Thing::takesTaps);
    tap.isOwnDoing = tap.since >= _last.touch.StartTime && tap.since - _last.touch.Time < ConsequenceTime;
    tap.isAfterCross = wasThere(&Thing::isCross) && !(tap.isOwnDoing && _last.isOnCross);
    return tap;
}

/// Remembers the taps that end, before anybody reacts to them, but not those that came too soon, which changed nothing.
void SecondTaps::FollowTouches() {
    for (Picture& picture : _pictures) picture.time = std::min(picture.time, Clock::Get().RealTime());
    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.Phase != TouchPhase::Ended || _taps[touch.Finger].isMistaken) continue;
        _last = _taps[touch.Finger];
        _last.touch = touch;
    }
}

bool SecondTaps::IsMistaken(Touch touch) {
    Look();
    touch.Position = Aim(touch.Position);
    if (touch.Phase == TouchPhase::Ended) {
        const Object* taker = ThingAt(_pictures.back(), touch.Position).taker;
        const Tap& pressed = _taps[touch.Finger];
        if (!taker || pressed.taker != taker) return false;
        CatchUpWithWorld(*taker);
        return !pressed.terms.Hold(Purpose::Of(*taker));
    }
    Tap tap = TapOf(touch);
    tap.isMistaken = tap.isNew && tap.SeenFor() < SecondsToSee(tap) && (tap.taker || !IsCarried(touch.Position));
    if (touch.Finger >= 0) _taps[touch.Finger] = tap;  // without a finger it is only a question
    return tap.isMistaken;
}

/// How many seconds the tapped thing has to lie in its place before it takes the tap.
double SecondTaps::SecondsToSee(const Tap& tap) const {
    const bool hasDragged = Pointers::WayOf({0, 0}, {_last.touch.Reach, 0}) >= Pointers::DragThreshold;
    if (tap.terms.IsForRealMoney) return hasDragged && tap.isOwnDoing ? ScrolledMoneyTime : MoneyTime;
    const bool isAgain = !hasDragged && tap.since >= _last.touch.StartTime &&
                         tap.since - _last.touch.Time < SecondTapPatience &&
                         Pointers::WayOf(_last.touch.Position, tap.touch.Position) < SamePlace;
    const bool isGoingOn = tap.work != 0 && tap.work == _last.work && tap.aside < _last.aside + Aside &&
                           tap.touch.StartTime - _last.touch.StartTime >= DoubleTapTime;
    if (isAgain && !isGoingOn) return SecondTapTime;
    return tap.isOwnDoing && tap.touch.StartTime - _windowTime >= ReactionTime ? -Never : ReactionTime;
}

// ---- what others ask

bool SecondTaps::Allows(const std::function<bool(const Tap&)>& isRight) {
    const auto isEnded = [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; };
    const auto& touches = Input::Get().Touches();
    SecondTaps* self = Existing();
    return !self || std::ranges::none_of(touches, isEnded) || std::ranges::any_of(touches, [&](const Touch& touch) {
        return isEnded(touch) && isRight(self->_taps[touch.Finger]);
    });
}
bool SecondTaps::IsMeantForCross() {
    return !Allows([](const Tap& tap) { return !tap.isAfterCross || tap.SeenFor() >= SurpriseTime; });
}
bool SecondTaps::IsForRealMoney() {
    return Allows([](const Tap& tap) { return tap.terms.IsForRealMoney; });
}
bool SecondTaps::CouldSee(double since) {
    return Allows([since](const Tap& tap) { return tap.touch.StartTime - since >= ReactionTime; });
}
