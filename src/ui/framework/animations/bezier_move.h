#pragma once
#include <functional>

#include "foundation/flight/path_curve.h"

/// Moves its object along a curve, from the last point to point 0, which follows an element of the interface.
class BezierMove : public Component {
public:
    float FlyTime = 1;  // seconds for the whole way, shared equally among its segments

    void SetCurve(BezierCurve& curve, bool usePositionAsStartPoint, bool isEndless,
                  std::function<void()> endCallback = {});
    /// Begins the movement, or goes on from where it was stopped.
    void Play();

    static void Describe(Fields<BezierMove>& f);

private:
    Routine Move();
    void PlaceOnCurve();

    Ref<BezierCurve> _curve;
    float _timer = 0;
    bool _isEndlessLoop = false;
    std::function<void()> _endMoveCallback;
    RoutineHandle _moving;
};
