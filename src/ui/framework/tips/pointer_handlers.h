#pragma once
#include <string>
#include <vector>

#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"
#include "ui/framework/windows/purpose.h"

class Button;

/// Gestures that templates bind methods to.

/// A spending button (whose owner says its price) that acts ("confirmed") at the second tap, while its tip and another
/// colour ask for that. A first tap ends when the button is hidden, comes to mean something else or to cost more, so
/// nobody has to take it back. Where "check" is bound, a tap raises only that, and the owner calls
/// `OnPointerClickEvent` when the action is possible.
class DoubleClickEventHandler : public Component, public PointerHandler {
public:
    bool isClicked = false;  // an owner sets it for what needs no second tap

    /// Whenever the button shows another one. Nobody pays more than he has seen.
    void SetPrice(std::int64_t price);
    void OnPointerClickEvent();
    void CleanUp();

    unsigned PointerKinds() const override { return KindBit(PointerKind::Click); }
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<DoubleClickEventHandler>& f);

protected:
    void OnDisable() override;

private:
    void FinalAction();
    void ConfirmationTip();
    void ChangeColour();
    void EndAsking();

    std::vector<std::pair<Ref<Button>, std::string>> _colours;  // of the buttons in it, while it asks
    Ref<RectTransform> _anchor;                                 // of the tip, when that is not the button
    bool _isAsking = false, _hasPrice = false;
    Purpose::Terms _asked;
    Event<> _checkAvailabilityEvent, _secondaryClickEvent;
};

/// Passes a drag on as "begin", "dragged" and "end".
class DragPointerHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<DragPointerHandler>& f);

private:
    Event<> _onBeginEvent, _onDragEvent, _onEndEvent;
};

/// "tap" when the finger is lifted, unless it has dragged.
class ImmediatePointerHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<ImmediatePointerHandler>& f);

private:
    Event<> _event;
    bool _isCleanTap = false;
};

/// Swipes turn it "up" and "down" like a switch; it begins down. A tap is "tap".
class VerticalSweepPointerHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<VerticalSweepPointerHandler>& f);

private:
    Event<> _upperEvent, _clickEvent, _downEvent;
    Vec2 _onBeginPosition{0, 0};
    bool _isUp = false;
};
