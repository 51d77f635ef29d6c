#include "ui/framework/windows/second_taps.h"

#include <limits>

#include "engine/app/application.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "engine/scene/picking.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "interaction/interaction_system.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/lists/row.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window.h"
#include "units/unit_base.h"

namespace {
// Seconds for which a thing has to lie there: anywhere, where he has tapped last, and where real money is asked for,
// also after he has scrolled to it.
constexpr double ReactionTime = 0.25, SecondTapTime = 0.6, MoneyTime = 1, ScrolledMoneyTime = 0.4;
constexpr double SurpriseTime = 1.5;     // a window's way out, and a second to see that it is gone
constexpr double ConsequenceTime = 1;    // what comes sooner after a touch comes because of it
constexpr double SecondTapPatience = 3;  // how long after a tap another one may still mean the same
constexpr double LookTime = 0.05, KeptTime = 2;
constexpr float SamePlace = 60;  // half a button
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

/// The counters over the windows roll, and ask for nothing.
Row::Terms TermsOf(const Object& taker) {
    const Row::Terms terms = Row::TermsOf(taker);
    return taker.GetAbove<IWindow>() ? terms : Row::Terms{terms.Meaning};
}

bool AsksForMoney(const Object& taker) {
    return std::ranges::any_of(taker.AllBelow<Label>(), [](const Label* label) { return Row::IsMoney(label->Text()); });
}
/// The building that is being placed: a tap on it does nothing, and he may take hold of it again at once.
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
    const Object *parent = nullptr, *parentsTaker = nullptr;  // neighbours mostly share them
    for (Canvas* canvas : Pointers::Get().Layers()) {
        _targets.clear();
        canvas->CollectTargets(_targets);
        for (const auto& [object, area] : _targets) {
            if (object->Parent() != parent) parentsTaker = TakerOfTaps(parent = object->Parent());
            const Object* taker = TakesTaps(*object) ? object : parentsTaker;
            if (!taker && !canvas->FillsScreen) continue;  // signs in the city are a part of it
            const bool isKnown = taker && !_things.empty() && _things.back().taker == taker;
            const std::size_t meaning = isKnown ? _things.back().meaning : taker ? Row::MeaningOf(*taker) : 0;
            _things.push_back({taker ? taker : object,
                               meaning,
                               {canvas->ToScreen(area.Min), canvas->ToScreen(area.Max)},
                               taker != nullptr,
                               taker && taker->Tag == RaycastBlocker::Tag});
        }
    }
    if (!_pictures.empty() && _pictures.back().things == _things) return;
    // Drawn at the end of this frame, it is seen from the next one on.
    Picture picture{Never, {}};
    while (_pictures.size() > 1 && _pictures[1].time < _lookedAt - KeptTime) {
        picture.things.swap(_pictures.front().things);  // for its memory
        _pictures.pop_front();
    }
    picture.things = _things;
    _pictures.push_back(std::move(picture));
}

SecondTaps::Thing SecondTaps::ThingAt(const Picture& picture, Vec2 point, bool isThroughBlock) {
    for (auto thing = picture.things.rbegin(); thing != picture.things.rend(); ++thing)
        if (thing->area.Contains(point) && !(isThroughBlock && thing->isBlock)) return *thing;
    return {};  // the city
}

SecondTaps::Stay SecondTaps::StayAt(Vec2 screenPoint) const {
    const Thing now = ThingAt(_pictures.back(), screenPoint);
    const auto earlierThing = [&](const Picture& earlier) { return ThingAt(earlier, screenPoint, !now.isBlock); };
    Stay stay{std::min(_pictures.back().time, Clock::Get().RealTime())};
    auto picture = std::next(_pictures.rbegin());
    for (; picture != _pictures.rend() && earlierThing(*picture).IsSame(now); ++picture) stay.since = picture->time;
    // A loading screen is nothing to aim at.
    stay.isNew =
        std::any_of(picture, _pictures.rend(), [&](const Picture& earlier) { return earlierThing(earlier).takesTaps; });
    return stay;
}

// ---- touches

/// Before anybody reacts to them. One that came too soon has changed nothing.
void SecondTaps::FollowTouches() {
    for (Picture& picture : _pictures) picture.time = std::min(picture.time, Clock::Get().RealTime());
    for (const Touch& touch : Input::Get().Touches()) {
        if (touch.Phase != TouchPhase::Ended || touch.StartTime == _mistakeTime) continue;
        _place = touch.Position;
        _touchStart = touch.StartTime;
        _touchTime = touch.Time;
        _hasDragged = Pointers::WayOf({0, 0}, {touch.Reach, 0}) >= Pointers::DragThreshold;
    }
}

bool SecondTaps::IsOwnDoing(double since) const {
    return since >= _touchStart && since - _touchTime < ConsequenceTime;
}

bool SecondTaps::IsMistaken(const Touch& touch) {
    Look();
    if (touch.Phase == TouchPhase::Ended) {
        const Object* taker = ThingAt(_pictures.back(), touch.Position).taker;
        const auto pressed = _pressed.find(touch.Finger);
        if (!taker || pressed == _pressed.end() || pressed->second.taker != taker) return false;
        const Row::Terms shown = TermsOf(*taker);
        CatchUpWithWorld(*taker);
        const Row::Terms now = TermsOf(*taker);
        return !pressed->second.terms.Hold(now) || now.Price < shown.Price;  // who sells would get less
    }
    const Stay stay = StayAt(touch.Position);
    const double seconds = touch.StartTime - stay.since;
    const Thing pressed = ThingAt(_pictures.back(), touch.Position);
    const bool isMistaken =
        stay.isNew && seconds < SecondsToSee(touch, stay.since) && (pressed.taker || !IsCarried(touch.Position));
    if (touch.Finger < 0) return isMistaken;  // only a question
    _pressed[touch.Finger] = {pressed.taker, pressed.taker ? TermsOf(*pressed.taker) : Row::Terms()};
    _pressedFor = stay.isNew ? seconds : Never;
    _isPressExpected = IsOwnDoing(stay.since);
    if (isMistaken) _mistakeTime = touch.StartTime;
    return isMistaken;
}

/// How long it has to lie there before it takes a tap.
double SecondTaps::SecondsToSee(const Touch& touch, double since) const {
    const Thing thing = ThingAt(_pictures.back(), touch.Position);
    if (thing.taker && thing.takesTaps && AsksForMoney(*thing.taker))
        return _hasDragged ? ScrolledMoneyTime : MoneyTime;
    const bool isAgain = !_hasDragged && since >= _touchStart && since - _touchTime < SecondTapPatience &&
                         Pointers::WayOf(_place, touch.Position) < SamePlace;
    if (isAgain) return SecondTapTime;
    const bool isExpected = IsOwnDoing(since) && touch.StartTime - _windowTime >= ReactionTime;
    return isExpected ? -Never : ReactionTime;
}

/// Not asked by a finger, as when a lesson presses a button, nothing is a surprise.
bool SecondTaps::IsSurprised() {
    const SecondTaps& self = Instance();
    const bool isClicking = std::ranges::any_of(Input::Get().Touches(),
                                                [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
    return isClicking && self._pressedFor < SurpriseTime && !self._isPressExpected;
}

bool SecondTaps::CouldSee(double since) {
    return std::ranges::none_of(Input::Get().Touches(), [since](const Touch& touch) {
        return touch.Phase == TouchPhase::Ended && touch.StartTime - since < ReactionTime;
    });
}
