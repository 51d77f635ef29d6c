/*
 * Moves an object backwards along a curve of cubic segments in `FlyTime` seconds. `SetCurve`
 * stores the curve and resets the timer but starts nothing; `Play` starts the routine, which
 * places the object once per frame until the way is done or the curve is gone.
 */
#include "ui/framework/animations/bezier_move.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/core/clock.h"

namespace {

/// The point of a curve's segment at `t`: at 0 the segment's last point, at 1 its first.
Vec2 DeCasteljausAlgorithm(std::array<Vec2, 4> points, float t) {
    // Each pass blends neighbouring points, 4 to 3 to 2 to 1. The later point comes first in
    // `mix`, which is what makes `t` run backwards.
    for (std::size_t count = 3; count > 0; --count)
        for (std::size_t i = 0; i < count; ++i) points[i] = glm::mix(points[i + 1], points[i], t);
    return points[0];
}

}  // namespace

void BezierMove::SetCurve(BezierCurve& curve, bool usePositionAsStartPoint, bool isEndless,
                          std::function<void()> endCallback) {
    _curve = &curve;
    _timer = 0;
    _isEndlessLoop = isEndless;
    _endMoveCallback = std::move(endCallback);
    // Writes into the curve itself, so anything else that uses this curve sees the moved last
    // point.
    if (usePositionAsStartPoint) curve.path[curve.path.NumPoints() - 1] = GetObject().WorldPosition();
}

void BezierMove::Play() {
    _moving.Stop();
    // The timer is left alone, which is how a stopped movement goes on.
    _moving = Start(Move());
}

Routine BezierMove::Move() {
    while (_curve && _curve->path.NumSegments() > 0) {
        PlaceOnCurve();
        if (_timer >= FlyTime) {
            _timer = 0;
            // Calls a copy, because the callback may call `SetCurve` and so replace the member
            // while it runs.
            if (const auto ended = _endMoveCallback) ended();
            if (!_isEndlessLoop) co_return;
        }
        const double before = Clock::Get().GameTime();
        co_await NextFrame();
        _timer += float(Clock::Get().GameTime() - before);
    }
}

void BezierMove::PlaceOnCurve() {
    PathCurve& path = _curve->path;
    path.RefreshEndRectPoint();
    const int last = path.NumSegments() - 1;
    // With 3 segments and half the time gone, `way` is 1.5: one segment is passed and the object
    // is halfway through segment 1. At the end `way` is 3, and the limit on `passed` gives segment
    // 0 at `t` = 1, its first point. A `FlyTime` of 0 skips the division and goes straight there.
    const float way = (_timer < FlyTime ? _timer / FlyTime : 1) * float(last + 1);
    const int passed = std::min(int(way), last);
    GetObject().SetWorldPosition(DeCasteljausAlgorithm(path.GetPointsInSegment(last - passed), way - float(passed)));
}

void BezierMove::Describe(Fields<BezierMove>& f) {
    f("flyTime", &BezierMove::FlyTime);
    f("curve", &BezierMove::_curve);
    f("isEndless", &BezierMove::_isEndlessLoop);
    f.Method("Play", &BezierMove::Play);
}
