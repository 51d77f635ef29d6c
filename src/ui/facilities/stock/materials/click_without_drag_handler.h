#pragma once
#include "engine/ui/pointers.h"

/// Raises "click" for a short tap that stays in place, so that scrolling a list never opens one of its rows.
class ClickWithoutDragHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override { return KindBit(PointerKind::Press) | KindBit(PointerKind::Release); }
    void OnPointer(const PointerEvent& event) override {
        constexpr double LongestSeconds = 0.3;
        if (event.Kind == PointerKind::Press)
            _startPoint = event.ScreenPosition;
        else if (Pointers::WayOf(_startPoint, event.ScreenPosition) < Pointers::DragThreshold &&
                 event.Seconds < LongestSeconds && !event.IsCancelled)
            _click.Raise();
    }
    static void Describe(Fields<ClickWithoutDragHandler>& f) { f.Event("click", &ClickWithoutDragHandler::_click); }

private:
    Event<> _click;
    Vec2 _startPoint{0, 0};
};
