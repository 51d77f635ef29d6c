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

/// `Enter` and `Leave` are the mouse's, see `Pointers::FollowsMouse`.
enum class PointerKind { Press, Release, Click, BeginDrag, Drag, EndDrag, Drop, Wheel, Enter, Leave, Count };
constexpr unsigned KindBit(PointerKind kind) {
    return 1u << int(kind);
}

/// What a finger or the mouse does on the interface. Points are in the space of the canvas that was met, or in the
/// world.
struct PointerEvent {
    PointerKind Kind = PointerKind::Press;
    int Finger = 0;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last event of a drag
    Vec2 Start{0, 0};  // where it was pressed
    Vec2 ScreenPosition{0, 0};
    float Notches = 0;            // of the wheel
    Ref<Object> Dragged;          // when something is dropped
    Key Button = Key::MouseLeft;  // fingers count as the left one
    double Seconds = 0;           // that the finger was down
    Vec2 Speed{0, 0};             // of the finger, a second
    /// The device has taken the finger away, for a call or because the game has left the screen. Such a drag ends where
    /// it began, and nothing is dropped or clicked.
    bool IsCancelled = false;
};

/// A component that wants to know of some kinds of events. Each event goes to the nearest object above the one that was
/// met which handles that kind, and there to all that do.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual unsigned PointerKinds() const = 0;  // `KindBit` of each, joined by |
    virtual void OnPointer(const PointerEvent& event) = 0;
    /// What answers to fingers hears nothing of the other mouse buttons unless it says so here.
    virtual bool TakesButton(PointerKind /*kind*/, Key button) const { return button == Key::MouseLeft; }
    /// What lies on it slides by. A touch then stops it, and presses nothing.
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

/// Beside a camera: where no canvas is met, pointers meet the colliders that the camera sees, the uppermost picture
/// first. The city goes without, since it has its own rules for taps.
class ColliderPointers : public Component {
public:
    static void Describe(Fields<ColliderPointers>& f) { f.Base<Component>(); }

protected:
    void OnEnable() override;
};

/// Turns the touches of a frame into events for the interface. The city below looks at `Owns` and leaves those touches.
class Pointers : public Current<Pointers> {
public:
    /// How far, in canvas units, a finger may stray before it drags.
    static constexpr float DragThreshold = 18;
    /// The same in the world, where only tools have pointers: their mouse puts things to the pixel.
    static constexpr float MouseDragThreshold = 4;
    /// The way between two points of the screen, in canvas units.
    static float WayOf(Vec2 from, Vec2 to);
    /// Tells what the mouse enters and leaves. That takes a search in every frame, so only tools switch it on.
    bool FollowsMouse = false;

    /// Asked for a touch that begins: whether it was sent off before its owner could see what lies there by now; it
    /// then presses nothing, but may drag. And for one that ends: whether what it has pressed means something else by
    /// now.
    std::function<bool(const Touch&)> IsMistaken;

    /// Once a frame, after `Input::Step` and before the game looks at its input.
    void Step();

    /// The touch began on the interface.
    bool Owns(int finger) const;
    bool IsOverInterface(Vec2 screenPoint) const;
    /// What lies there, the uppermost first, on one canvas or on all that take pointers.
    std::vector<Object*> At(Vec2 screenPoint, Canvas* only = nullptr) const;
    /// Those that take pointers, as they are drawn: the uppermost last.
    const std::vector<Canvas*>& Layers() const;

    /// As if a finger had done it there: drives and the tutorial do so. False when nothing there handles that kind.
    bool Send(Object& object, PointerKind kind);
    /// Press, release and click.
    void Tap(Object& object);

    /// The field that gets what is typed. The application shows or hides the keyboard when that begins or ends.
    InputField* Typing() const;
    void SetTyping(InputField* field);
    Event<bool> TypingChanged;
    /// Buttons name the sound that they make.
    Event<const std::string&> SoundWanted;

private:
    friend class ColliderPointers;

    /// A finger, or a mouse button that makes no touches, whose id is below 0.
    struct Finger {
        int id;
        Ref<Object> met, pressed, clicked, dragged;
        Ref<Component> space;  // the canvas or camera that was met
        Vec2 start, last;      // in its space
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
    /// The uppermost object there, of a canvas or else of the world, and in whose space it lies.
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
