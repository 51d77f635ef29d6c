#include "ui/main/loading/parallax_system.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"
#include "engine/device/device.h"
#include "engine/ui/canvases.h"

void ParallaxSystem::OnStart() {
    _currentAcceleration = Device::Get().Tilt();
    // Shortens the way of the sliding layers on a wider screen, which already shows more of their edges.
    const float correction = (Canvases::ReferenceWidth - Canvases::Get().UnitSize().x) * 0.5f;
    for (const auto& element : _parallaxElements) {
        element->BorderLeftConst = element->BorderLeft += correction;
        element->BorderRightConst = element->BorderRight += correction;
    }
}

void ParallaxSystem::OnLateUpdate() {
    _accelerationX = Device::Get().Tilt();
    if (std::abs(_currentAcceleration - _accelerationX) > _sensitive) {
        _needMoveLeft = _accelerationX <= _currentAcceleration;
        _currentAcceleration = _accelerationX;
    }
    for (const auto& element : _parallaxElements) Move(*element, _needMoveLeft ? -1.0f : 1.0f);
}

/// Slides a picture's layer to the side to which the device is tilted, the further the more it is tilted: at first
/// fast, then slowly.
void ParallaxSystem::Move(ParallaxElement& element, float direction) const {
    const bool isRight = direction > 0;
    float& ahead = isRight ? element.BorderLeft : element.BorderRight;
    float& behind = isRight ? element.BorderRight : element.BorderLeft;
    const float aheadConst = isRight ? element.BorderLeftConst : element.BorderRightConst;
    const float behindConst = isRight ? element.BorderRightConst : element.BorderLeftConst;
    if (ahead <= 0) return;

    const float tilt = std::clamp(std::abs(_accelerationX), 0.0f, 0.999f);
    float distance = 1;  // 1 when the layer is where it should be, else more
    if (_accelerationX * direction >= 0) {
        if (aheadConst - ahead >= tilt * aheadConst) return;
        distance = ahead / ((1 - tilt) * aheadConst);
    } else {
        if (behindConst - behind <= tilt * behindConst) return;
        distance = (1 - tilt) * behindConst / behind;
    }
    const float speed = std::clamp(std::pow(distance, 20.0f), 1.0f, _maxSpeed) * element.ScrollSpeed;
    const float step = std::min(speed * Clock::Get().FrameTime(), ahead);
    ahead -= step;
    behind += step;
    auto& rect = *element.Get<RectTransform>();
    rect.SetAnchoredPosition(rect.AnchoredPosition() + Vec2(direction * step, 0));
}

void ParallaxSystem::Describe(Fields<ParallaxSystem>& f) {
    using P = ParallaxSystem;
    f("elements", &P::_parallaxElements);
    f("sensitivity", &P::_sensitive);
    f("maxSpeed", &P::_maxSpeed);
}
