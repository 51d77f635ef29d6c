#pragma once
#include <functional>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/input/keys.h"
#include "engine/scene/scene.h"

class Camera;
class Canvas;
class InputField;
struct Touch;

/// What a pointer (a finger or the mouse) does. Only the mouse enters and leaves, see `Pointers::FollowsMouse`.
enum class PointerKind { Press, Release, Click, BeginDrag, Drag, EndDrag, Drop, Wheel, Enter, Leave, Count };
constexpr unsigned KindBit(PointerKind kind) {
    return 1u << int(kind);
}

/// What a finger or the mouse has done on the interface. Points are in the space of the canvas that was met, or of the
/// world.
struct PointerEvent {
    PointerKind Kind = PointerKind::Press;
    int Finger = 0;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last event of a drag
    Vec2 Start{0, 0};  // where the finger came down
    Vec2 ScreenPosition{0, 0};
    float Notches = 0;            // of the wheel
    Ref<Object> Dragged;          // the object that is dropped, if any
    Key Button = Key::MouseLeft;  // fingers count as the left one
    double Seconds = 0;           // that the finger was down
    Vec2 Speed{0, 0};             // of the finger, a second
    /// True when the device has taken the finger away, for a call or because the game has left the screen. A drag then
    /// ends where it began, and nothing is dropped or clicked.
    bool IsCancelled = false;
};

/// A component that wants to know what fingers and the mouse do. Each event goes to all its handlers on the nearest
/// object, from the touched one upwards, that has any.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual unsigned PointerKinds() const = 0;  // `KindBit` of each, joined by |
    virtual void OnPointer(const PointerEvent& event) = 0;
    /// True when the component gets the events of this mouse button; by default only those of the left one.
    virtual bool TakesButton(PointerKind /*kind*/, Key button) const { return button == Key::MouseLeft; }
    /// True while the content slides by, as in a list. A touch then stops the sliding, and presses nothing.
    virtual bool IsSliding() const { return false; }
};

/// Events of pointers for templates ("press", "release", "click", "beginDrag", "drag", "endDrag", "drop", "enter",
/// "leave") and for code:
///     object.GetOrAdd<PointerTriggers>().On(PointerKind::Drag).Subscribe(this, [=](const PointerEvent& e) { ... });
class PointerTriggers : public Component, public PointerHandler {
public:
    bool TakesAllButtons = false;
    Event<const PointerEvent&>& On(PointerKind kind) { return _events[int(kind)]; }
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    bool TakesButton(PointerKind, Key button) const override { return TakesAllButtons || button == Key::MouseLeft; }
    static void Describe(Fields<PointerTriggers>& f);

private:
    Event<const PointerEvent&> _events[int(PointerKind::Count)];
    Event<> _press, _release, _click, _beginDrag, _drag, _endDrag, _drop, _enter, _leave;
    Event<>* const _plain[int(PointerKind::Count)] = {&_press,   &_release, &_click, &_beginDrag, &_drag,
                                                      &_endDrag, &_drop,    nullptr, &_enter,     &_leave};
};

/// A component beside a camera: where pointers meet no canvas, they meet the colliders that the camera sees, the
/// uppermost picture first. The city goes without, since it has its own rules for taps.
class ColliderPointers : public Component {
public:
    static void Describe(Fields<ColliderPointers>& f) { f.Base<Component>(); }

protected:
    void OnEnable() override;
};

/// Turns the touches of a frame into events for the interface. The city leaves touches alone for which `Owns` is true.
class Pointers : public Current<Pointers> {
public:
    /// How far, in canvas units, a finger may stray before it drags.
    static constexpr float DragThreshold = 18;
    /// How far, in canvas units, the mouse may stray in the world before it drags. Only tools take pointers there, and
    /// their users place things to the pixel.
    static constexpr float MouseDragThreshold = 4;
    /// The distance between two points of the screen, in canvas units.
    static float WayOf(Vec2 from, Vec2 to);
    /// True to tell objects when the mouse enters and leaves them. Costs a search in every frame, so only tools switch
    /// it on.
    bool FollowsMouse = false;

    /// Tells whether a touch is a mistake. It is one at its start when something has come under the finger too late to
    /// be seen: the touch then presses nothing, but may drag. It is one at its end when what it has pressed means
    /// something else by now.
    std::function<bool(const Touch&)> IsMistaken;

    /// Handles a frame's touches. Called after `Input::Step` and before the game looks at its input.
    void Step();

    /// True when the touch of `finger` began on the interface.
    bool Owns(int finger) const;
    bool IsOverInterface(Vec2 screenPoint) const;
    /// The objects at a point of the screen that take pointers, the uppermost first, on one canvas or on all.
    std::vector<Object*> At(Vec2 screenPoint, Canvas* only = nullptr) const;
    /// The canvases that take pointers, in the order of drawing: the uppermost last.
    const std::vector<Canvas*>& Layers() const;

    /// Acts as if a finger had done something on an object, for scripted tests and tutorials. False when nothing
    /// handles the event.
    bool Send(Object& object, PointerKind kind);
    /// Presses, releases and clicks an object, as a finger would.
    void Tap(Object& object);

    /// The text field that gets what is typed. The application shows or hides the keyboard when typing begins or ends.
    InputField* Typing() const;
    void SetTyping(InputField* field);
    Event<bool> TypingChanged;
    /// Raised with the name of a sound when a button wants it played.
    Event<const std::string&> SoundWanted;

private:
    friend class ColliderPointers;

    /// A finger that is down, or the pressed right or middle mouse button, which has an id below 0.
    struct Finger {
        int id;
        Ref<Object> met, pressed, clicked, dragged;
        Ref<Component> space;  // the canvas or camera that was met
        Vec2 start, last;      // in the space of that canvas or camera
        Vec2 screenStart;
        bool isDragging = false, isOver = false;
    };
    static int IdOf(Key button) { return -int(button); }
    static Key ButtonOf(const Finger& finger) { return finger.id < 0 ? Key(-finger.id) : Key::MouseLeft; }
    static Object* Handler(Object* from, PointerKind kind, Key button = Key::MouseLeft);
    static void Tell(Object* object, const PointerEvent& event);
    static Object* SlidingAbove(Object* object);
    PointerEvent EventOf(PointerKind kind, const Finger& finger, const Touch& touch) const;
    bool IsDraggedByOther(const Finger& finger) const;
    void LeaveHidden(Finger& finger, Touch touch);
    void Find(Vec2 screenPoint, Canvas* only) const;
    /// Finds the uppermost object at a point of the screen, on a canvas or else in the world. `space` becomes the
    /// canvas or camera that shows it.
    Object* Meet(Vec2 screenPoint, Component*& space) const;
    Object* Meet(Vec2 screenPoint) const;
    void StepButton(Key button);
    void FollowMouse();
    void Press(const Touch& touch);
    void Move(Finger& finger, const Touch& touch);
    void Release(const Finger& finger, const Touch& touch);
    void TurnWheel();

    std::vector<Finger> _fingers;
    Ref<Object> _hovered;
    Ref<ColliderPointers> _colliders;
    Ref<Component> _typing;
    mutable std::vector<Object*> _hits;
    mutable std::vector<Canvas*> _canvases;
};
