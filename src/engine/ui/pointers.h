#pragma once
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/scene/scene.h"

class Canvas;
class InputField;
struct Touch;

enum class PointerKind { Press, Release, Click, BeginDrag, Drag, EndDrag, Drop, Wheel, Count };
constexpr unsigned KindBit(PointerKind kind) {
    return 1u << int(kind);
}

/// What a finger or the mouse does on the interface. Points are in the space of the canvas that was met.
struct PointerEvent {
    PointerKind Kind = PointerKind::Press;
    int Finger = 0;
    Vec2 Position{0, 0};
    Vec2 Delta{0, 0};  // since the last event of a drag
    Vec2 Start{0, 0};  // where it was pressed
    Vec2 ScreenPosition{0, 0};
    float Notches = 0;    // of the wheel
    Ref<Object> Dragged;  // when something is dropped
};

/// A component that wants to know of some kinds of events. Each event goes to the nearest object above the one that was
/// met which handles that kind, and there to all that do.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual unsigned PointerKinds() const = 0;  // `KindBit` of each, joined by |
    virtual void OnPointer(const PointerEvent& event) = 0;
};

/// Events of pointers for templates ("press", "release", "click", "beginDrag", "drag", "endDrag", "drop") and for code:
///     object.GetOrAdd<PointerTriggers>().On(PointerKind::Drag).Subscribe(this, [=](const PointerEvent& e) { ... });
class PointerTriggers : public Component, public PointerHandler {
public:
    Event<const PointerEvent&>& On(PointerKind kind) { return _events[int(kind)]; }
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<PointerTriggers>& f);

private:
    Event<const PointerEvent&> _events[int(PointerKind::Count)];
    Event<> _press, _release, _click, _beginDrag, _drag, _endDrag, _drop;
    Event<>* const _plain[int(PointerKind::Count)] = {&_press, &_release, &_click, &_beginDrag,
                                                      &_drag,  &_endDrag, &_drop,  nullptr};
};

/// Turns the touches of a frame into events for the interface. The city below looks at `Owns` and leaves those touches.
class Pointers : public Current<Pointers> {
public:
    /// How far, in canvas units, a finger may stray before it drags.
    static constexpr float DragThreshold = 18;

    /// Once a frame, after `Input::Step` and before the game looks at its input.
    void Step();

    /// The touch began on the interface.
    bool Owns(int finger) const;
    bool IsOverInterface(Vec2 screenPoint) const;
    /// What lies there, the uppermost first, on one canvas or on all that take pointers.
    std::vector<Object*> At(Vec2 screenPoint, Canvas* only = nullptr) const;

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
    struct Finger {
        int id;
        Ref<Object> met, pressed, clicked, dragged;
        Ref<Component> canvas;
        Vec2 start, last;  // in the canvas's space
        Vec2 screenStart;
        bool isDragging = false, isOver = false;
    };
    static Object* Handler(Object* from, PointerKind kind);
    static void Tell(Object* object, const PointerEvent& event);
    void Find(Vec2 screenPoint, Canvas* only) const;
    void Press(const Touch& touch);
    void Move(Finger& finger, const Touch& touch);
    void Release(Finger& finger, const Touch& touch);
    void TurnWheel();

    std::vector<Finger> _fingers;
    Ref<Component> _typing;
    mutable std::vector<Object*> _hits;
    mutable std::vector<Canvas*> _canvases;
};
