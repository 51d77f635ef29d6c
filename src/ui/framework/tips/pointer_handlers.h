#pragma once
#include <string>
#include <vector>

#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"
#include "ui/framework/windows/purpose.h"

class Button;

/// Gestures that templates bind methods to.

/// A button that spends something and acts ("confirmed") only at the second tap. After the first tap a tip and another
/// colour ask for the second, until the button is hidden, comes to mean something else or to cost more, so nobody has
/// to take the first tap back. The button's owner sets its price. Where "check" is bound, a tap raises only that, and
/// the owner calls `OnPointerClickEvent` when the action is possible.
class DoubleClickEventHandler : public Component, public PointerHandler {
public:
    bool isClicked = false;  // the owner sets it when no second tap is needed

    /// Sets the price of the button's action. Called whenever the shown price changes, so that nobody pays more than
    /// they have seen.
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

    std::vector<std::pair<Ref<Button>, std::string>> _colours;  // the usual colours, while it asks for a second tap
    Ref<RectTransform> _anchor;                                 // where the tip stands, when not at the button
    bool _isAsking = false, _hasPrice = false;
    Purpose::Terms _asked;
    Event<> _checkAvailabilityEvent, _secondaryClickEvent;
};

/// Passes a drag on as the events "begin", "dragged" and "end".
class DragPointerHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<DragPointerHandler>& f);

private:
    Event<> _onBeginEvent, _onDragEvent, _onEndEvent;
};

/// Raises "tap" when the finger is lifted, unless it has dragged.
class ImmediatePointerHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<ImmediatePointerHandler>& f);

private:
    Event<> _event;
    bool _isCleanTap = false;
};

/// A switch with the states "up" and "down" (the first one), which the player changes by swiping. A tap raises "tap".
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
