#pragma once
#include "engine/ui/rect_transform.h"

/// Base of the bubbles that all windows share. One stands by its target, moves with it, and goes when the target does
/// or comes to mean something else; but it stays on the canvas itself, where no list clips it, no row covers it and no
/// window takes it to its end.
class FloatingTip : public Component {
public:
    /// Hides it.
    virtual void CleanUp();

protected:
    /// Shows it over everything else. Its content must be there by now.
    void ShowAt(RectTransform& target);
    /// `target` is in the canvas's space.
    virtual void SetPosition(const Rect& target) = 0;
    void OnLateUpdate() override;

    RectTransform& Area() const { return *Get<RectTransform>(); }
    /// A tip lies on the side of its target that has more room.
    static bool IsRightOfCenter(const Rect& target) { return target.Center().x > 0; }
    /// Puts its pivot there, or lower when it would stick out at the top.
    void PlaceAt(Vec2 position);
    /// Beside the target and `lift` higher than its middle, with the arrow that faces it pointing at it.
    void PlaceBeside(const Rect& target, float lift, RectTransform& leftArrow, RectTransform& rightArrow);

private:
    Ref<RectTransform> _target;
    std::size_t _meaning = 0;  // of the target
};
