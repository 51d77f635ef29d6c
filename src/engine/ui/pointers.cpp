/*
 * Turns touches, mouse buttons, mouse movement and the wheel into events for the objects below
 * them. Step leads each touch through Press, LeaveHidden, Move and Release, and a Finger in
 * _fingers remembers between frames what was met, pressed and dragged. Meet finds the object at a
 * point, Handler climbs from there to the nearest one that wants the kind of event, and Tell
 * delivers it. Handlers may change the scene in the middle of this, so references are tested again
 * and state is updated before events go out. The searches share the buffers _hits and _canvases,
 * which the next search overwrites.
 */
#include "engine/ui/pointers.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/scene/picking.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvases.h"
#include "engine/ui/controls/input_field.h"

// ---- triggers

void PointerTriggers::Describe(Fields<PointerTriggers>& f) {
    f.Base<Component>();
    f.Event("press", &PointerTriggers::_press);
    f.Event("release", &PointerTriggers::_release);
    f.Event("click", &PointerTriggers::_click);
    f.Event("beginDrag", &PointerTriggers::_beginDrag);
    f.Event("drag", &PointerTriggers::_drag);
    f.Event("endDrag", &PointerTriggers::_endDrag);
    f.Event("drop", &PointerTriggers::_drop);
    f.Event("enter", &PointerTriggers::_enter);
    f.Event("leave", &PointerTriggers::_leave);
    f("allButtons", &PointerTriggers::TakesAllButtons);
}
unsigned PointerTriggers::PointerKinds() const {
    // Bit i stands for the kind with number i. A kind without subscribers stays out, so that
    // Handler passes this object by and a parent can get the event.
    unsigned kinds = 0;
    for (int i = 0; i < int(PointerKind::Count); ++i)
        if (_events[i].HasSubscribers() || (_plain[i] && _plain[i]->HasSubscribers())) kinds |= 1u << i;
    return kinds;
}
void PointerTriggers::OnPointer(const PointerEvent& event) {
    _events[int(event.Kind)].Raise(event);
    if (Event<>* plain = _plain[int(event.Kind)]) plain->Raise();
}

void ColliderPointers::OnEnable() {
    // The one enabled last takes the place of an earlier one. Nothing is undone on disabling,
    // because Meet checks whether it is working.
    Pointers::Get()._colliders = this;
}

// ---- finding

namespace {
Vec2 ToSpace(const Component* space, Vec2 screenPoint) {
    // A space is either a canvas or a camera, as Meet sets it, so what is not a canvas can be cast
    // without a check. It must not be null.
    if (const auto* canvas = dynamic_cast<const Canvas*>(space)) return canvas->FromScreen(screenPoint);
    return static_cast<const Camera*>(space)->ScreenToWorld(screenPoint);
}

/// The objects found under a finger or the mouse. Kept to reuse its memory, as a followed mouse means a search in every
/// frame.
thread_local std::vector<Picking::Hit> hits;

/// Returns the uppermost object with a collider at a point of the world: the one drawn last. Objects without a picture
/// lie behind all others.
Object* UppermostCollider(const Camera& camera, Vec2 point) {
    Picking::Get().At(point, camera.Mask, hits);
    // The 1 added keeps a picture with key 0 above an object without a picture, which ranks 0.
    const auto rank = [](const Picking::Hit& hit) {
        const auto* shown = hit.object->Get<Renderable>();
        return shown ? RenderOrder::KeyOf(*shown) + 1 : 0;
    };
    const auto last =
        std::max_element(hits.begin(), hits.end(), [&](const auto& a, const auto& b) { return rank(a) <= rank(b); });
    return last == hits.end() ? nullptr : last->object;
}
}  // namespace

const std::vector<Canvas*>& Pointers::Layers() const {
    // The result runs from back to front and lives in a shared buffer, so it holds until the next
    // call.
    _canvases = Canvases::Get().All();
    std::erase_if(_canvases, [](const Canvas* canvas) { return !canvas->TakesPointers; });
    // Canvases that fill the screen lie over those that stand in the world. Inserted one by one, because a stable sort
    // takes memory each time, and the map asks in every frame of a drag.
    const auto isBehind = [](const Canvas* a, const Canvas* b) {
        // Tuples compare from left to right, so a later entry matters only when those before it
        // are equal. A canvas without a camera above it counts as depth 0.
        const auto rank = [](const Canvas* canvas) {
            const Camera* camera = canvas->GetObject().GetAbove<Camera>();
            return std::tuple(canvas->FillsScreen, camera ? camera->Depth : 0, canvas->SortingLayer(),
                              canvas->SortingOrder(), canvas->SortingDepth());
        };
        return rank(a) < rank(b);
    };
    // What lies before next is sorted already. With ranks 1, 3, 2 the last one belongs before the
    // 3, and the rotation gives 1, 2, 3. The upper bound puts equals behind one another in their
    // old order.
    for (auto next = _canvases.begin(); next != _canvases.end(); ++next)
        std::rotate(std::upper_bound(_canvases.begin(), next, *next, isBehind), next, next + 1);
    return _canvases;
}

void Pointers::Find(Vec2 screenPoint, Canvas* only) const {
    _hits.clear();
    // A canvas that is asked for by name is searched even if it takes no pointers, since that
    // filter sits in Layers.
    if (only) return only->HitsAt(screenPoint, _hits);
    const std::vector<Canvas*>& layers = Layers();
    // Goes backwards, so that hits on the foremost canvas come first and the front of _hits is the
    // uppermost object.
    for (auto canvas = layers.rbegin(); canvas != layers.rend(); ++canvas) (*canvas)->HitsAt(screenPoint, _hits);
}

Object* Pointers::Meet(Vec2 screenPoint, Component*& space) const {
    Find(screenPoint, nullptr);
    // The interface hides colliders: the world is searched only when no canvas is hit.
    if (!_hits.empty()) {
        space = _hits.front()->GetAbove<Canvas>();
        return _hits.front();
    }
    Camera* camera = _colliders && _colliders->IsWorking() ? _colliders->Get<Camera>() : nullptr;
    // The space is set even if no collider is found, so callers must go by the returned object.
    space = camera;
    return camera ? UppermostCollider(*camera, camera->ScreenToWorld(screenPoint)) : nullptr;
}
Object* Pointers::Meet(Vec2 screenPoint) const {
    Component* space = nullptr;
    return Meet(screenPoint, space);
}

std::vector<Object*> Pointers::At(Vec2 screenPoint, Canvas* only) const {
    Find(screenPoint, only);
    return _hits;
}
bool Pointers::IsOverInterface(Vec2 screenPoint) const {
    Find(screenPoint, nullptr);
    return !_hits.empty();
}
bool Pointers::Owns(int finger) const {
    // A lifted finger still counts here until Step drops it in the next frame.
    return std::any_of(_fingers.begin(), _fingers.end(), [&](const Finger& f) { return f.id == finger && f.isOver; });
}

Object* Pointers::Handler(Object* from, PointerKind kind, Key button) {
    // Begins with the object itself and stops at the first match, so a button inside a list gets
    // the click before the list does. A null start gives null.
    for (Object* at = from; at; at = at->Parent())
        for (const auto& component : at->Components())
            if (const auto* handler = dynamic_cast<const PointerHandler*>(component.get()))
                if (component->IsWorking() && handler->PointerKinds() & KindBit(kind) &&
                    handler->TakesButton(kind, button))
                    return at;
    return nullptr;
}

void Pointers::Tell(Object* object, const PointerEvent& event) {
    if (!object) return;
    // Loops by index, since handlers may add components.
    for (std::size_t i = 0; i < object->Components().size(); ++i) {
        // Handler has only found that some component of the object fits, so kind and button are
        // checked again for each one. Several handlers on one object may hear the same event.
        Component& component = *object->Components()[i];
        auto* handler = dynamic_cast<PointerHandler*>(&component);
        // Tells even a hidden object that the finger or the mouse has left it.
        const bool isHearing = component.IsWorking() || event.Kind == PointerKind::Leave || event.IsCancelled;
        if (handler && isHearing && handler->PointerKinds() & KindBit(event.Kind) &&
            handler->TakesButton(event.Kind, event.Button))
            handler->OnPointer(event);
    }
}

bool Pointers::Send(Object& object, PointerKind kind) {
    // Stands in for a finger: the event sits at the middle of the object's coordinates, and a
    // parent may be the one to take it. The result tells whether there was a handler.
    Object* handler = Handler(&object, kind);
    PointerEvent event;
    event.Kind = kind;
    event.Position = event.Start = object.WorldPosition();
    if (const Canvas* canvas = object.GetAbove<Canvas>()) event.ScreenPosition = canvas->ToScreen(event.Position);
    Tell(handler, event);
    return handler;
}
void Pointers::Tap(Object& object) {
    // A handler may destroy the object, for instance on release, so the reference is tested before
    // each event.
    const Ref<Object> target = &object;
    for (const PointerKind kind : {PointerKind::Press, PointerKind::Release, PointerKind::Click})
        if (target) Send(*target, kind);
}

// ---- a frame

void Pointers::Step() {
    const Input& input = Input::Get();
    for (const Touch& touch : input.Touches()) {
        // Press adds the finger to the list, so it has to come before the search below.
        if (touch.Phase == TouchPhase::Began) Press(touch);
        const auto finger =
            std::find_if(_fingers.begin(), _fingers.end(), [&](const Finger& f) { return f.id == touch.Finger; });
        // A touch whose beginning was not seen here has no finger and is passed over.
        if (finger == _fingers.end()) continue;
        LeaveHidden(*finger, touch);
        // The end of a touch is also a movement: a drag gets its last stretch before the release.
        if (touch.Phase == TouchPhase::Moved || touch.Phase == TouchPhase::Ended) Move(*finger, touch);
        if (touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Cancelled) Release(*finger, touch);
    }
    StepButton(Key::MouseRight);
    StepButton(Key::MouseMiddle);
    // Keeps a lifted finger until the next frame, because the game still asks whether its touch belonged to the
    // interface.
    std::erase_if(_fingers, [&](const Finger& finger) {
        return finger.id >= 0 && std::none_of(input.Touches().begin(), input.Touches().end(),
                                              [&](const Touch& t) { return t.Finger == finger.id; });
    });
    if (FollowsMouse) FollowMouse();
    if (input.Wheel() != 0) TurnWheel();
    // Comes after the touches, so a press that ends the typing in this frame also keeps the
    // strokes from the old field.
    if (InputField* field = Typing()) field->Type(input.Strokes());
}

/// Treats the right and the middle mouse button, which make no touches, as fingers that only the interface knows.
void Pointers::StepButton(Key button) {
    const Input& input = Input::Get();
    Touch touch{IdOf(button), TouchPhase::Began, input.Pointer(), {0, 0}, input.Pointer()};
    // A button pressed and let go within one frame passes through Press, Move and Release in this
    // one call.
    if (input.WasPressed(button)) Press(touch);
    const auto finger = std::ranges::find(_fingers, touch.Finger, &Finger::id);
    if (finger == _fingers.end()) return;
    Move(*finger, touch);
    if (input.IsHeld(button)) return;
    // Copied because erasing ends the life of the list's entry. The finger is gone from the list
    // before the handlers run.
    const Finger lifted = *finger;
    _fingers.erase(finger);
    touch.Phase = TouchPhase::Ended;
    Release(lifted, touch);
}

void Pointers::FollowMouse() {
    PointerEvent event;
    event.ScreenPosition = Input::Get().Pointer();
    Component* space = nullptr;
    Object* met = Meet(event.ScreenPosition, space);
    if (met) event.Position = ToSpace(space, event.ScreenPosition);
    // Compares handlers, not the objects met: moving between two children of the same handler
    // sends nothing.
    Object* entered = Handler(met, PointerKind::Enter);
    if (_hovered == entered) return;
    // The new object is stored before anyone is told, and tested again further down, since the
    // handler of the leaving may have destroyed it.
    Object* left = std::exchange(_hovered, entered).Get();
    event.Kind = PointerKind::Leave;
    Tell(left, event);
    event.Kind = PointerKind::Enter;
    if (_hovered) Tell(_hovered.Get(), event);
}

Object* Pointers::SlidingAbove(Object* object) {
    // Does not stop at the first match, so the outermost sliding object wins when lists are
    // nested.
    Object* sliding = nullptr;
    for (; object; object = object->Parent())
        for (const auto& component : object->Components())
            if (const auto* handler = dynamic_cast<const PointerHandler*>(component.get()))
                if (component->IsWorking() && handler->IsSliding()) sliding = object;
    return sliding;
}

PointerEvent Pointers::EventOf(PointerKind kind, const Finger& finger, const Touch& touch) const {
    PointerEvent event{.Kind = kind,
                       .Finger = finger.id,
                       .Position = finger.start,
                       .Start = finger.start,
                       .ScreenPosition = touch.Position,
                       .Dragged = {},
                       .Button = ButtonOf(finger),
                       .Seconds = touch.Seconds(),
                       .IsCancelled = touch.Phase == TouchPhase::Cancelled};
    // Without a space or after a cancel there is no usable place, so the event keeps the starting
    // point and no speed.
    if (!finger.space || event.IsCancelled) return event;
    event.Position = ToSpace(finger.space.Get(), touch.Position);
    // Converts two points and subtracts them, so the speed takes on the scale of the space: 100
    // pixels a second become 50 units where a unit is two pixels wide.
    event.Speed = ToSpace(finger.space.Get(), touch.Position + touch.Speed) - event.Position;
    return event;
}

void Pointers::Press(const Touch& touch) {
    // A finger lifted in the last frame may still be listed under the same number, and searches by
    // number expect one entry.
    std::erase_if(_fingers, [&](const Finger& f) { return f.id == touch.Finger; });
    Finger finger{touch.Finger, {}, {}, {}, {}, {}, {}, {}, touch.Position};
    const Key button = ButtonOf(finger);
    Component* space = nullptr;
    const bool isTooSoon = touch.Finger >= 0 && IsMistaken && IsMistaken(touch);
    finger.isOver = isTooSoon;  // the city does not get the touch either
    if (Object* met = Meet(touch.Position, space)) {
        finger.space = space;
        finger.isOver = true;
        finger.start = finger.last = ToSpace(space, touch.Position);
        // A touch on a sliding list goes to the list itself, even when it came too soon, and sets
        // no click, so catching the list does not set off a button in it. A touch that came too
        // soon elsewhere can still drag but neither presses nor clicks.
        Object* sliding = SlidingAbove(met);
        finger.met = met = sliding ? sliding : met;
        if (sliding || !isTooSoon) finger.pressed = Handler(met, PointerKind::Press, button);
        if (!sliding && !isTooSoon) finger.clicked = Handler(met, PointerKind::Click, button);
        finger.dragged = Handler(met, PointerKind::Drag, button);
    }
    // Ends the typing when a finger touches anything but the text field.
    if (const InputField* field = Typing();
        field && touch.Finger >= 0 && (!finger.met || finger.met->GetAbove<InputField>() != field))
        SetTyping(nullptr);
    // Listed before the event goes out, so a handler that asks Owns gets the right answer. The
    // event is built from the local copy, which changes to the list do not touch.
    _fingers.push_back(finger);
    Tell(finger.pressed.Get(), EventOf(PointerKind::Press, finger, touch));
}

/// Ends a press or drag when its object is hidden: a page that another finger has turned, a window that has closed by
/// itself.
void Pointers::LeaveHidden(Finger& finger, Touch touch) {
    const auto isHidden = [](const Ref<Object>& object) { return object && !object->IsActive(); };
    if (isHidden(finger.clicked)) finger.clicked = nullptr;
    // Changes just this copy of the touch. The cancelled phase lets Tell reach components that
    // have stopped working, and each reference is cleared as its event goes out, so it is not sent
    // twice.
    touch.Phase = TouchPhase::Cancelled;
    if (isHidden(finger.pressed))
        Tell(std::exchange(finger.pressed, nullptr).Get(), EventOf(PointerKind::Release, finger, touch));
    if (!isHidden(finger.dragged)) return;
    const Ref<Object> dragged = std::exchange(finger.dragged, nullptr);
    if (std::exchange(finger.isDragging, false)) Tell(dragged.Get(), EventOf(PointerKind::EndDrag, finger, touch));
}

float Pointers::WayOf(Vec2 from, Vec2 to) {
    // Measures in units of the interface, so the drag thresholds do not depend on the resolution:
    // 30 pixels at 3 pixels per unit are 10.
    return glm::distance(from, to) / Canvases::Get().PixelsPerUnit();
}

/// True when another finger drags the same object. A list follows only the finger that has begun to drag it.
bool Pointers::IsDraggedByOther(const Finger& finger) const {
    return std::ranges::any_of(_fingers, [&](const Finger& other) {
        return other.id != finger.id && other.isDragging && other.dragged == finger.dragged.Get();
    });
}

void Pointers::Move(Finger& finger, const Touch& touch) {
    // Hands a touch over to the city once it moves, if it came too soon after a change on the screen to count as a tap:
    // it may still drag the map.
    if (!finger.space && WayOf(finger.screenStart, touch.Position) >= DragThreshold) finger.isOver = false;
    if (!finger.space) return;
    PointerEvent event = EventOf(PointerKind::BeginDrag, finger, touch);
    // The last point stays at the start until the drag begins, so no way is lost: with a threshold
    // of 10 units, three steps of 4 in a line arrive as one drag of 12.
    event.Delta = event.Position - finger.last;
    if (!finger.isDragging) {
        const float way = WayOf(finger.screenStart, touch.Position);
        const bool isInterface = dynamic_cast<const Canvas*>(finger.space.Get());
        // Canvases and the world have thresholds of their own. Where nothing can be dragged, this
        // returns before the click is dropped, so a finger may wander and still click.
        if (way < (isInterface ? DragThreshold : MouseDragThreshold) || !finger.dragged) return;
        finger.clicked = nullptr;
        if (finger.pressed && !(finger.pressed == finger.dragged)) {  // a list takes the finger over from its buttons
            event.Kind = PointerKind::Release;
            Tell(std::exchange(finger.pressed, nullptr).Get(), event);
            event.Kind = PointerKind::BeginDrag;
        }
        if (IsDraggedByOther(finger)) {
            // Gives the drag up until the next press. The click is gone by now as well.
            finger.dragged = nullptr;
            return;
        }
        finger.isDragging = true;
        Tell(finger.dragged.Get(), event);
    }
    finger.last = event.Position;
    // A finger that rests sends no drag events.
    if (event.Delta == Vec2(0)) return;
    event.Kind = PointerKind::Drag;
    Tell(finger.dragged.Get(), event);
    if (finger.space) finger.last = ToSpace(finger.space.Get(), touch.Position);  // the drag may have moved the camera
}

void Pointers::Release(const Finger& finger, const Touch& touch) {
    if (!finger.space) return;
    // The order is Release, then Drop or Click, then EndDrag. A cancelled touch gets neither Drop
    // nor Click, but a drag that has begun still gets its end.
    const Finger was = finger;  // handlers may bring new fingers
    PointerEvent event = EventOf(PointerKind::Release, was, touch);
    event.Dragged = was.dragged;
    Tell(was.pressed.Get(), event);
    if (!event.IsCancelled) {
        // Searches after the release was told, so it meets the screen as those handlers left it. A
        // click needs the same handler below the finger as at the press; sliding off and back
        // again is allowed as long as no drag began.
        Object* below = Meet(touch.Position);
        if (was.isDragging) {
            event.Kind = PointerKind::Drop;
            Tell(Handler(below, PointerKind::Drop, event.Button), event);
        } else if (was.clicked && Handler(below, PointerKind::Click, event.Button) == was.clicked.Get() &&
                   !(touch.Finger >= 0 && IsMistaken && IsMistaken(touch))) {
            event.Kind = PointerKind::Click;
            Tell(was.clicked.Get(), event);
        }
    }
    if (was.isDragging) {
        event.Kind = PointerKind::EndDrag;
        Tell(was.dragged.Get(), event);
    }
}

void Pointers::TurnWheel() {
    const Input& input = Input::Get();
    // Uses Find instead of Meet, so the wheel reaches the interface but not objects with
    // colliders.
    Find(input.Pointer(), nullptr);
    if (_hits.empty()) return;
    PointerEvent event;
    event.Kind = PointerKind::Wheel;
    event.ScreenPosition = input.Pointer();
    event.Notches = input.Wheel();
    Tell(Handler(_hits.front(), PointerKind::Wheel), event);
}

// ---- typing

InputField* Pointers::Typing() const {
    // The cast needs no check because SetTyping stores nothing but an InputField or null.
    return static_cast<InputField*>(_typing.Get());
}

void Pointers::SetTyping(InputField* field) {
    InputField* before = Typing();
    if (before == field) return;
    // Stored before the old field is told, so Typing already gives the new one inside TypingEnded.
    _typing = field;
    if (before) before->TypingEnded();
    // Raised when typing starts or stops as a whole. Going from one field straight to another has
    // a field on both sides and stays silent.
    if (!before != !field) TypingChanged.Raise(field != nullptr);
}
