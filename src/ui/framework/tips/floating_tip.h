#pragma once
#include "engine/ui/rect_transform.h"

/// Base of the tips, the bubbles that all windows share. A tip stands by its target, moves with it, and goes when the
/// target does or comes to mean something else; but it lies on the canvas itself, where no list clips it, no row covers
/// it and no window destroys it.
class FloatingTip : public Component {
public:
    /// Hides the tip.
    virtual void CleanUp();

protected:
    /// Shows the tip, which must be filled by now, at its target and in front of everything else.
    void ShowAt(RectTransform& target);
    /// Places the tip; `target` is in the canvas's space.
    virtual void SetPosition(const Rect& target) = 0;
    void OnLateUpdate() override;

    RectTransform& Area() const { return *Get<RectTransform>(); }
    /// Whether the target lies in the right half of the screen. The tip then stands to its left, where more room is.
    static bool IsRightOfCenter(const Rect& target) { return target.Center().x > 0; }
    /// Puts the tip's pivot at a place, or lower when the tip would stick out at the top.
    void PlaceAt(Vec2 position);
    /// Puts the tip beside the target, `lift` above the target's middle, with the arrow that points at the target.
    void PlaceBeside(const Rect& target, float lift, RectTransform& leftArrow, RectTransform& rightArrow);

private:
    Ref<RectTransform> _target;
    std::size_t _meaning = 0;  // what the target stands for
};
