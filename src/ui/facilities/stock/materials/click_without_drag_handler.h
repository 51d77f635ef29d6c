#pragma once
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/ui/pointers.h"

/// "click" for a short tap of a finger that stays where it is, so that scrolling a list never opens one of its rows.
class ClickWithoutDragHandler : public Component, public PointerHandler {
public:
    unsigned PointerKinds() const override { return KindBit(PointerKind::Press) | KindBit(PointerKind::Release); }
    void OnPointer(const PointerEvent& event) override {
        constexpr float FarthestPixels = 0.8f, LongestSeconds = 0.3f;
        const double now = Clock::Get().RealTime();
        if (event.Kind == PointerKind::Press) {
            _startPoint = event.ScreenPosition;
            _startTime = now;
        } else if (glm::distance(event.ScreenPosition, _startPoint) < FarthestPixels &&
                   now - _startTime < LongestSeconds) {
            _click.Raise();
        }
    }
    static void Describe(Fields<ClickWithoutDragHandler>& f) { f.Event("click", &ClickWithoutDragHandler::_click); }

private:
    Event<> _click;
    Vec2 _startPoint{0, 0};
    double _startTime = 0;
};
