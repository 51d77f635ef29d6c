#pragma once
#include <optional>

#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"

/// A scroll bar: shows how far a list has been scrolled; hidden while everything fits.
class ScrollBar : public Component {
public:
    /// Shows which part of the list is visible: `from` and `to` go from 0 to 1, from the left or from the bottom.
    void Show(float from, float to);
    static void Describe(Fields<ScrollBar>& f);

private:
    Ref<RectTransform> _knob;
    bool _isHorizontal = false;
};

/// A view whose rectangle, the viewport, shows a part of a list or of other large content. The content moves with the
/// finger, goes on at the finger's speed, and comes back when pulled too far. At the top left of the viewport its
/// anchored position is (0, 0).
class ScrollView : public Component, public PointerHandler {
public:
    /// Raised when the content has moved, with its position: x from 0 left to 1 right, y from 0 bottom to 1 top.
    Event<Vec2> ValueChanged;
    bool IsHorizontal = false, IsVertical = true;
    bool HasInertia = true, IsElastic = true;
    bool FollowsWheel = true;
    bool IsFrozen = false;  // fingers and wheel do nothing; code still moves it

    RectTransform& Viewport() const;  // the object's own rectangle when no other is given
    RectTransform* Content() const { return _content.Get(); }

    Vec2 NormalizedPosition() const;
    void SetNormalizedPosition(Vec2 position);
    void SetHorizontalPosition(float x) { SetNormalizedPosition({x, NormalizedPosition().y}); }
    void SetVerticalPosition(float y) { SetNormalizedPosition({NormalizedPosition().x, y}); }
    void Stop() { _velocity = {0, 0}; }
    /// Scrolls a part of the content into the middle, or as near as the ends allow, unless it can be seen whole.
    void Reveal(const RectTransform& part);
    /// Scrolls every list that contains the object so that the object can be seen.
    static void RevealInAll(const Object& object);
    Vec2 Velocity() const { return _velocity; }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    bool IsSliding() const override { return _isSliding && !IsFrozen; }
    static void Describe(Fields<ScrollView>& f);

protected:
    void OnLateUpdate() override;
    void OnDisable() override;

private:
    /// The area of the content in the viewport's space, without rotation.
    Rect ContentArea() const;
    /// How far the content would have to move to lie inside its limits.
    Vec2 Excess() const;
    void MoveBy(Vec2 way);
    void Glide(float seconds);
    void TellChanges();

    Ref<RectTransform> _viewport, _content;
    Ref<ScrollBar> _horizontalBar, _verticalBar;
    Vec2 _velocity{0, 0};
    Vec2 _pull{0, 0};  // how far the finger has moved the content, before the ends hold it back
    /// The speed of a gliding list, in units a second, below which a player can still aim at what lies on it.
    static constexpr float SlideSpeed = 240;
    Rect _seenContent, _seenViewport;
    Vec2 _seenPosition{0, 0};
    bool _isDragged = false, _isSliding = false;
};
