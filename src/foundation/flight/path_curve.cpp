/*
 * Keeps the points of a cubic path consistent while anchors are added, moved and removed. An open
 * path of n segments has 3n + 1 points, a closed one 3n, because its last segment ends at point 0.
 * In automatic mode, adding, splitting and moving change the anchors first, then recompute the
 * controls around them, and last the controls at the open ends, which depend on the others.
 */
#include "foundation/flight/path_curve.h"

#include <glm/geometric.hpp>

#include "engine/core/log.h"

namespace {
// Gives zero for a vector too short to have a direction, which avoids a division by zero.
Vec2 Normalized(Vec2 v) {
    const float length = glm::length(v);
    return length > 1e-5f ? v / length : Vec2(0);
}
}  // namespace

PathCurve::PathCurve(Vec2 centre)
    : _points{centre + Vec2{-1, 0}, centre + Vec2{-0.5f, 0.5f}, centre + Vec2{0.5f, -0.5f}, centre + Vec2{1, 0}} {}

void PathCurve::Describe(Fields<PathCurve>& f) {
    f("points", &PathCurve::_points);
    f("isClosed", &PathCurve::_isClosed);
    f("autoSetControlPoints", &PathCurve::_autoSetControlPoints);
}
void BezierCurve::Describe(Fields<BezierCurve>& f) {
    f.Base<Component>();
    f("path", &BezierCurve::path);
    f("end", &BezierCurve::SetEnd);
}

// The last index wraps: in a closed path of 6 points, segment 1 consists of points 3, 4, 5 and 0.
std::array<Vec2, 4> PathCurve::GetPointsInSegment(int i) const {
    return {(*this)[3 * i], (*this)[3 * i + 1], (*this)[3 * i + 2], (*this)[LoopIndex(3 * i + 3)]};
}

void PathCurve::SetEndRectTransform(RectTransform* element) {
    _endRectTransform = element;
    RefreshEndRectPoint();
}
void PathCurve::RefreshEndRectPoint() {
    if (!_endRectTransform) return Log::Warning("Not set end rect Transform ");
    _points[0] = _endRectTransform->GetObject().WorldPosition();
}

void PathCurve::SetClosed(bool isClosed) {
    if (isClosed == _isClosed) return;
    _isClosed = isClosed;
    if (!isClosed) {
        // The last two points are the controls of the closing segment, which goes.
        _points.resize(_points.size() - 2);
        if (_autoSetControlPoints) AutoSetStartAndEndControls();
        return;
    }
    const int last = NumPoints() - 1;
    // Each new control mirrors the one across its anchor, so the path stays smooth there: anchor
    // (1, 0) with control (0.5, -0.5) gets (1.5, 0.5).
    _points.push_back(At(last) * 2.0f - At(last - 1));
    _points.push_back(At(0) * 2.0f - At(1));
    if (!_autoSetControlPoints) return;
    AutoSetAnchorControlPoints(0);
    AutoSetAnchorControlPoints(NumPoints() - 3);
}

void PathCurve::SetAutoSetControlPoints(bool isAutomatic) {
    if (isAutomatic == _autoSetControlPoints) return;
    _autoSetControlPoints = isAutomatic;
    if (isAutomatic) AutoSetAllControlPoints();
}

// ---- changing the path

void PathCurve::AddSegment(Vec2 anchor) {
    const int last = NumPoints() - 1;
    // Mirrors the last control across the old end; the second new control lies halfway from there
    // to the new anchor.
    const Vec2 leaving = At(last) * 2.0f - At(last - 1);
    _points.insert(_points.end(), {leaving, (leaving + anchor) * 0.5f, anchor});
    if (_autoSetControlPoints) AutoSetAllAffectedControlPoints(NumPoints() - 1);
}

void PathCurve::SplitSegment(Vec2 anchor, int segment) {
    // Goes in between the segment's two controls, so that each old one stays beside its own
    // anchor. The zeros only hold the places of the new anchor's controls, which both branches
    // below compute.
    _points.insert(_points.begin() + 3 * segment + 2, {Vec2(0), anchor, Vec2(0)});
    if (_autoSetControlPoints)
        AutoSetAllAffectedControlPoints(3 * segment + 3);
    else
        AutoSetAnchorControlPoints(3 * segment + 3);
}

// An inner anchor goes with the control on either side, an end anchor with the two nearest
// controls: of 7 open points, anchor 3 takes 2 to 4, anchor 6 takes 4 to 6 and anchor 0 takes 0 to
// 2.
void PathCurve::DeleteSegment(int anchorIndex) {
    if (NumSegments() <= (_isClosed ? 2 : 1)) return;
    int first = anchorIndex - 1;
    if (anchorIndex == 0) {
        // Anchor 3 becomes point 0, so the control before it, point 2, must move to the end of the
        // list.
        if (_isClosed) _points.back() = At(2);
        first = 0;
    } else if (anchorIndex == NumPoints() - 1 && !_isClosed) {
        first = anchorIndex - 2;
    }
    _points.erase(_points.begin() + first, _points.begin() + first + 3);
}

void PathCurve::MovePoint(int i, Vec2 to) {
    // Point 0 belongs to the interface element, so `to` is ignored.
    if (i == 0) return RefreshEndRectPoint();
    const bool isAnchor = i % 3 == 0;
    if (!isAnchor && _autoSetControlPoints) return;
    const Vec2 way = to - At(i);
    At(i) = to;
    if (_autoSetControlPoints) return AutoSetAllAffectedControlPoints(i);
    if (isAnchor) {
        for (const int control : {i + 1, i - 1})
            if (Has(control)) At(control) += way;
        return;
    }
    // The controls 2 and 4 share anchor 3: for 2 the side is 1 and the opposite 4, for 4 the side
    // is -1 and the opposite 2.
    const int side = (i + 1) % 3 == 0 ? 1 : -1, opposite = i + 2 * side;
    if (!Has(opposite)) return;
    const Vec2 anchor = At(i + side);
    // The opposite control turns to stay in line but keeps its distance from the anchor.
    At(opposite) = anchor + Normalized(anchor - to) * glm::length(anchor - At(opposite));
}

// ---- controls that follow from the anchors

void PathCurve::AutoSetAnchorControlPoints(int anchorIndex) {
    const Vec2 anchor = At(anchorIndex);
    Vec2 direction(0);
    float distances[2] = {0, 0};
    for (const int side : {0, 1}) {
        const int neighbour = anchorIndex + (side == 0 ? -3 : 3);
        if (!Has(neighbour)) continue;
        const Vec2 way = At(neighbour) - anchor;
        const float sign = side == 0 ? 1 : -1;
        direction += Normalized(way) * sign;
        // The negative sign sends the control after the anchor the opposite way along `direction`.
        distances[side] = glm::length(way) * sign;
    }
    direction = Normalized(direction);
    for (const int side : {0, 1}) {
        const int control = anchorIndex + 2 * side - 1;
        if (Has(control)) At(control) = anchor + direction * distances[side] * 0.5f;
    }
}

void PathCurve::AutoSetStartAndEndControls() {
    if (_isClosed) return;
    const int last = NumPoints() - 1;
    At(1) = (At(0) + At(2)) * 0.5f;
    At(last - 1) = (At(last) + At(last - 2)) * 0.5f;
}

void PathCurve::AutoSetAllControlPoints() {
    for (int i = 0; i < NumPoints(); i += 3) AutoSetAnchorControlPoints(i);
    // Must come last: it reads controls that the loop has just set.
    AutoSetStartAndEndControls();
}

// A changed anchor also alters the line through each neighbouring anchor. In a closed path of 9
// points, the neighbours of anchor 0 are 3 and, wrapped from -3, 6.
void PathCurve::AutoSetAllAffectedControlPoints(int anchorIndex) {
    for (const int i : {anchorIndex - 3, anchorIndex, anchorIndex + 3})
        if (Has(i)) AutoSetAnchorControlPoints(LoopIndex(i));
    AutoSetStartAndEndControls();
}
