#pragma once
#include <functional>
#include <vector>

#include "engine/ui/pointers.h"
#include "engine/ui/rect_transform.h"

/// Makes an endless wheel, which the player turns up and down, of some rectangles (the bubbles), and lets one of them
/// settle on a line. The wheel's panel hands it drags and buttons, and after building the bubbles calls
/// `SetDefaultPositions`, `SetItemsPositions` and `CheckItemsBorders`. The bubbles must outlive this controller.
class ScrollController {
public:
    /// `moveDelay`: the least movement that counts as a drag.
    ScrollController(std::vector<Ref<RectTransform>> bubbles, float itemSpace, float moveDelay,
                     std::function<void()> onMoved, std::function<void(RectTransform&)> onSettled);

    bool IsDrag = false;
    void SetAnchoredY(float y) { _anchored.y = y; }  // the height of the line
    void SetAnchoredX(float x) { _anchored.x = x; }  // for bubbles that come round to the other end

    void OnDrag(const PointerEvent& event);
    void OnDragEnd(const PointerEvent& event);
    /// Turns the endless wheel until this bubble (item) stands on the line that marks the chosen one.
    void SelectElement(const RectTransform& bubble);
    void OnButtonMoveClick(bool isUp);

    /// Places the wheel's bubbles (items) one below the other, the first one on the line that marks the chosen one.
    void SetDefaultPositions();
    /// Turns the endless wheel at once, so that the bubble (item) nearest to the line of the chosen one stands on it.
    void SetItemsPositions();
    /// Moves bubbles (items) that have left the endless wheel at one end to the other; true when there were any.
    bool CheckItemsBorders();

private:
    float HeightOf(const RectTransform& bubble) const { return bubble.AnchoredPosition().y - _anchored.y; }
    RectTransform* Nearest() const;
    void MoveAll(float way);
    void Glide(float way);
    Routine MoveElementSelected(float way);
    void CorrectBubblePositions();

    std::vector<Ref<RectTransform>> _bubbles;
    float _itemSpace, _moveDelay;
    std::function<void()> _onMoved;
    std::function<void(RectTransform&)> _onSettled;
    Vec2 _anchored{0, 0};
    bool _isMovingNow = false;
    RoutineHost _routines;
};
