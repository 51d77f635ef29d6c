/*
 * Shifts a set of bubbles together and sends those that pass one end round to the other, so that
 * they turn like a wheel. A drag moves them directly; its end, a button or a chosen bubble starts
 * a glide, a routine that spreads its way over a third of a second. At its end the nearest bubble
 * is put on the line and reported through `_onSettled`. `HeightOf` measures from that line.
 */
#include "ui/framework/lists/scroll_controller.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

ScrollController::ScrollController(std::vector<Ref<RectTransform>> bubbles, float itemSpace, float moveDelay,
                                   std::function<void()> onMoved, std::function<void(RectTransform&)> onSettled)
    : _bubbles(std::move(bubbles)),
      _itemSpace(itemSpace),
      _moveDelay(moveDelay),
      _onMoved(std::move(onMoved)),
      _onSettled(std::move(onSettled)) {}

void ScrollController::OnDrag(const PointerEvent& event) {
    if (!IsDrag && std::abs(event.Position.y - event.Start.y) < _moveDelay) return;
    IsDrag = true;
    MoveAll(event.Delta.y);
    CheckItemsBorders();
    if (_onMoved) _onMoved();
}

void ScrollController::OnDragEnd(const PointerEvent&) {
    // Cleared first, because `Glide` starts nothing during a drag.
    IsDrag = false;
    if (const RectTransform* nearest = Nearest()) SelectElement(*nearest);
}

void ScrollController::SelectElement(const RectTransform& bubble) {
    Glide(-HeightOf(bubble));
}

void ScrollController::OnButtonMoveClick(bool isUp) {
    Glide(isUp ? _itemSpace : -_itemSpace);
}

void ScrollController::Glide(float way) {
    // A request that comes during a drag or another glide is dropped, not kept for later.
    if (!IsDrag && !_isMovingNow) _routines.Start(MoveElementSelected(way));
}

Routine ScrollController::MoveElementSelected(float way) {
    constexpr float GlideSeconds = 1.0f / 3;
    _isMovingNow = true;
    float moved = 0;
    for (float time = 0; time < GlideSeconds; time += Clock::Get().FrameTime()) {
        const float target = way * time / GlideSeconds;
        // Adds the difference to the last target, so a drag in between is kept: of a way of 90, 27
        // are done after 0.1 s and 54 after 0.2 s.
        MoveAll(target - std::exchange(moved, target));
        CheckItemsBorders();
        if (_onMoved) _onMoved();
        co_await NextFrame();
    }
    // The loop stops before the full time is reached; this adds what is left of the way.
    MoveAll(way - moved);
    CheckItemsBorders();
    SetItemsPositions();
    CorrectBubblePositions();
    if (_onMoved) _onMoved();
    _isMovingNow = false;
}

void ScrollController::MoveAll(float way) {
    for (const auto& bubble : _bubbles) bubble->SetAnchoredPosition(bubble->AnchoredPosition() + Vec2(0, way));
}

RectTransform* ScrollController::Nearest() const {
    constexpr float Tie = 0.0001f;  // of two bubbles that are equally near, the first counts
    RectTransform* nearest = nullptr;
    for (const auto& bubble : _bubbles)
        if (!nearest || std::abs(HeightOf(*bubble)) < std::abs(HeightOf(*nearest)) - Tie) nearest = bubble.Get();
    return nearest;
}

void ScrollController::SetDefaultPositions() {
    float y = _anchored.y;
    for (const auto& bubble : _bubbles) {
        bubble->SetAnchoredPosition({bubble->AnchoredPosition().x, y});
        y -= _itemSpace;
    }
}

void ScrollController::SetItemsPositions() {
    RectTransform* nearest = Nearest();
    if (!nearest) return;
    MoveAll(-HeightOf(*nearest));
    if (_onSettled) _onSettled(*nearest);
}

bool ScrollController::CheckItemsBorders() {
    // Half the wheel, and 2 more so that rounding does not send a bubble at exactly half to and
    // fro: 5 bubbles 100 apart may go as far as 252.
    const float limit = _itemSpace * float(_bubbles.size()) / 2 + 2;
    std::vector<RectTransform*> beyond;
    for (const auto& bubble : _bubbles)
        if (std::abs(HeightOf(*bubble)) > limit) beyond.push_back(bubble.Get());
    if (beyond.empty()) return false;

    const bool goesToTop = HeightOf(*beyond.back()) < 0;
    // The farthest goes first and the next lands beyond it, which keeps the wheel's order. The
    // ends are therefore looked up anew for each bubble.
    std::stable_sort(beyond.begin(), beyond.end(),
                     [this](auto* a, auto* b) { return std::abs(HeightOf(*a)) > std::abs(HeightOf(*b)); });
    const auto isLower = [this](const auto& a, const auto& b) { return HeightOf(*a) < HeightOf(*b); };
    for (RectTransform* bubble : beyond) {
        const auto [lowest, highest] = std::minmax_element(_bubbles.begin(), _bubbles.end(), isLower);
        const float height = goesToTop ? HeightOf(**highest) + _itemSpace : HeightOf(**lowest) - _itemSpace;
        bubble->SetAnchoredPosition(_anchored + Vec2(0, height));
    }
    return true;
}

/// Takes out the rounding errors that have added up while the wheel turned: puts its bubbles exactly one spacing apart.
void ScrollController::CorrectBubblePositions() {
    constexpr float Near = 50;
    for (const float side : {1.0f, -1.0f})
        for (std::size_t i = 1; i <= _bubbles.size() / 2; ++i) {
            const float place = side * _itemSpace * float(i);
            const auto found = std::find_if(_bubbles.begin(), _bubbles.end(), [&](const auto& bubble) {
                const float y = bubble->AnchoredPosition().y;
                return y * side > 0 && std::abs(y - place) < Near;
            });
            if (found != _bubbles.end()) (*found)->SetAnchoredPosition({(*found)->AnchoredPosition().x, place});
        }
}
