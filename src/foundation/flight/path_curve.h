#pragma once
#include <array>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/rect_transform.h"

/// The way of a reward over the screen, made of cubic segments: anchors at the points 0, 3, 6 ..., and between two of
/// them the controls that bend the way. Point 0 is where the flight ends; it follows an element of the interface.
class PathCurve {
public:
    /// One segment through the middle, from left to right.
    explicit PathCurve(Vec2 centre = {0, 0});

    Vec2 operator[](int i) const { return _points[std::size_t(i)]; }
    Vec2& operator[](int i) { return _points[std::size_t(i)]; }
    int NumPoints() const { return int(_points.size()); }
    int NumSegments() const { return NumPoints() / 3; }
    std::array<Vec2, 4> GetPointsInSegment(int i) const;

    RectTransform* EndRectTransform() const { return _endRectTransform.Get(); }
    void SetEndRectTransform(RectTransform* element);
    /// Takes point 0 from where the element is now.
    void RefreshEndRectPoint();

    /// From the last anchor back to point 0.
    bool IsClosed() const { return _isClosed; }
    void SetClosed(bool isClosed);
    /// Controls follow from the anchors, and cannot be moved.
    bool AutoSetControlPoints() const { return _autoSetControlPoints; }
    void SetAutoSetControlPoints(bool isAutomatic);

    void AddSegment(Vec2 anchor);
    void SplitSegment(Vec2 anchor, int segment);
    /// Takes out an anchor with its controls, unless it is needed for the last segment.
    void DeleteSegment(int anchorIndex);
    /// An anchor takes its controls along; the controls on both sides of an anchor stay on one line.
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

/// Holds a path in a template: its points, and the element where the flight ends.
class BezierCurve : public Component {
public:
    PathCurve path;

    /// Begins anew, around the object.
    void CreatePath() { path = PathCurve(GetObject().WorldPosition()); }
    RectTransform* EndMoveRectTransform() const { return path.EndRectTransform(); }
    void SetEndMoveRectTransform(RectTransform* element) { path.SetEndRectTransform(element); }

    static void Describe(Fields<BezierCurve>& f);

private:
    void SetEnd(Ref<RectTransform> element) { SetEndMoveRectTransform(element.Get()); }
};
