#pragma once
#include <array>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/rect_transform.h"

/// The path on which a reward flies over the screen, made of cubic segments: the points 0, 3, 6 ... are anchors, and
/// the two controls between neighbouring anchors bend the path. Point 0, where the flight ends, follows an element of
/// the interface.
class PathCurve {
public:
    /// Makes a path of one segment that leads through `centre` from left to right.
    explicit PathCurve(Vec2 centre = {0, 0});

    Vec2 operator[](int i) const { return _points[std::size_t(i)]; }
    Vec2& operator[](int i) { return _points[std::size_t(i)]; }
    int NumPoints() const { return int(_points.size()); }
    int NumSegments() const { return NumPoints() / 3; }
    std::array<Vec2, 4> GetPointsInSegment(int i) const;

    RectTransform* EndRectTransform() const { return _endRectTransform.Get(); }
    void SetEndRectTransform(RectTransform* element);
    /// Moves point 0, where the flight ends, to where the interface element is now.
    void RefreshEndRectPoint();

    /// True when the path is closed: a segment leads from the last anchor back to point 0.
    bool IsClosed() const { return _isClosed; }
    void SetClosed(bool isClosed);
    /// True when the controls (the points that bend the path) are computed from the anchors, not moved by hand.
    bool AutoSetControlPoints() const { return _autoSetControlPoints; }
    void SetAutoSetControlPoints(bool isAutomatic);

    void AddSegment(Vec2 anchor);
    void SplitSegment(Vec2 anchor, int segment);
    /// Takes an anchor and its controls out of the path, unless the path needs it for its last segment.
    void DeleteSegment(int anchorIndex);
    /// Moves a point. An anchor takes its controls along; the controls on both sides of an anchor stay on one line.
    void MovePoint(int i, Vec2 to);

    static void Describe(Fields<PathCurve>& f);

private:
    Vec2& At(int i) { return _points[std::size_t(LoopIndex(i))]; }
    int LoopIndex(int i) const { return (i + NumPoints()) % NumPoints(); }
    bool Has(int i) const { return _isClosed || (i >= 0 && i < NumPoints()); }

    void AutoSetAllControlPoints();
    void AutoSetAllAffectedControlPoints(int anchorIndex);
    void AutoSetAnchorControlPoints(int anchorIndex);
    void AutoSetStartAndEndControls();

    std::vector<Vec2> _points;
    bool _isClosed = false, _autoSetControlPoints = false;
    Ref<RectTransform> _endRectTransform;
};

/// Holds the path of a flight in a template: its points, and the element where the flight ends.
class BezierCurve : public Component {
public:
    PathCurve path;

    /// Replaces the path with a new one around this object.
    void CreatePath() { path = PathCurve(GetObject().WorldPosition()); }
    RectTransform* EndMoveRectTransform() const { return path.EndRectTransform(); }
    void SetEndMoveRectTransform(RectTransform* element) { path.SetEndRectTransform(element); }

    static void Describe(Fields<BezierCurve>& f);

private:
    void SetEnd(Ref<RectTransform> element) { SetEndMoveRectTransform(element.Get()); }
};
