/*
 * Turns a camera's size and place into permitted ones, and a finger near the screen's edge into a
 * scroll step. The size limits follow from the screen's width in inches, the permitted places from
 * the map's bounds less half the view. That half view is a stored copy, so
 * `UpdateOrthographicSize` has to run after a zoom before a clamped position is asked for.
 */
#include "interaction/camera_limits.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "engine/render/renderer.h"
#include "engine/scene/object.h"

// ---- size

ClampCameraScale::ClampCameraScale(const Camera* camera) : _camera(camera) {
    SetupMobileScreenDiagonal();
    Log::Info("Camera MinSize - {}, MaxSize - {}", _minSize, _maxSize);
}

// A screen 1080 pixels wide at 400 dots per inch is 2.7 inches, about half the default width, so 4
// and 8 become about 2 and 4. Without a density the limits stay as they were.
void ClampCameraScale::SetupMobileScreenDiagonal() {
    const float density = Device::Get().DotsPerInch;
    if (density <= 0) return;  // the device does not tell its density
    const float width = float(Renderer::Get().ScreenSize().x) / density / DefaultWidthInInch;
    _minSize = MinReferance * width;
    _maxSize = MaxReferance * width;
}

float ClampCameraScale::GetClampedOrthographicSize(float targetSize) const {
    if (targetSize < _minSize) return _minSize;
    return std::min(targetSize, _maxSize);
}

// ---- position

void WorldBoundsClampCameraPosition::Initialize(Vec2 min, Vec2 max, Vec2 defaultPosition) {
    // Corners whose distances from the origin add up to 2 or less count as unset.
    if (glm::length(min) + glm::length(max) <= 2) {  // the design data sets no bounds
        min = Vec2(-15);
        max = Vec2(15);
    }
    _camera->GetObject().SetWorldPosition(defaultPosition);
    _bounds = {min, max};
    Log::Info("Min ({}, {}), Max ({}, {})", min.x, min.y, max.x, max.y);
}

void WorldBoundsClampCameraPosition::UpdateOrthographicSize() {
    _orthographicSize = {_camera->Size * _camera->Aspect(), _camera->Size};
}

Vec2 WorldBoundsClampCameraPosition::GetClampedPosition() const {
    const Vec2 low = _bounds.Min + _orthographicSize, high = _bounds.Max - _orthographicSize;
    // The lower limit is applied last, so it wins when the two cross: with bounds of -15 to 15 and
    // a half width of 20, low is 5, high is -15, and x becomes 5.
    return glm::max(low, glm::min(_camera->GetObject().Position(), high));
}

bool WorldBoundsClampCameraPosition::IsInsideBounds() const {
    return glm::distance(GetClampedPosition(), _camera->GetObject().Position()) < 1e-5f;
}

// ---- the edges of the screen

Vec2 BoundaryMovementService::GetDelta(Vec2 viewportPoint) const {
    constexpr float ScreenIndentCoefficient = 0.25f, BoundaryMovementSpeed = 45;
    const auto along = [](float at) {
        // The depth is 0 in the middle half of the screen. At 0.1 it is 0.15, which scrolls by
        // -6.75 units a second.
        const float depth = std::max({ScreenIndentCoefficient - at, at - (1 - ScreenIndentCoefficient), 0.0f});
        return (at < ScreenIndentCoefficient ? -1 : 1) * BoundaryMovementSpeed * depth * Clock::Get().FrameTime();
    };
    return {along(viewportPoint.x), along(viewportPoint.y)};
}
