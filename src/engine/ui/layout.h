#pragma once
#include <vector>

#include "engine/ui/rect_transform.h"

/// Has a size that it would like to have: texts and groups.
class Measured {
public:
    virtual ~Measured() = default;
    /// `width`: at which lines break; 0 means no bound.
    virtual Vec2 PreferredSize(float width) const = 0;
};

/// What a group should know of one of its children.
class LayoutElement : public Component {
public:
    /// An ignored one keeps the place that it has.
    bool Ignored() const { return _ignored; }
    void SetIgnored(bool ignored);
    /// Below 0: as the content wishes.
    Vec2 Preferred() const { return _preferred; }
    void SetPreferred(Vec2 size);
    static void Describe(Fields<LayoutElement>& f);

protected:
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }

private:
    void Changed();
    bool _ignored = false;
    Vec2 _preferred{-1, -1};
};

/// Sizes or places rectangles when something about them has changed; see `Canvases::Arrange`.
class Arranger : public Component {
public:
    RectTransform& Area() const { return *_area; }
    /// First every arranger of an object sizes its own rectangle, then each places the children.
    virtual void Fit() {}
    virtual void Arrange() {}

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Changed() { Area().MarkForLayout(); }

    /// What the rectangle's element, texts or group wish; else the size that it has.
    static Vec2 Measure(const RectTransform& rect, float width);

private:
    friend class Canvases;
    RectTransform* _area = nullptr;
};

/// Makes its rectangle as large as the content wishes.
class SizeFitter : public Arranger {
public:
    bool FitsWidth = false, FitsHeight = false;
    void Fit() override;
    static void Describe(Fields<SizeFitter>& f);
};

/// Places the active children side by side, in their order.
class LayoutGroup : public Arranger, public Measured {
public:
    const glm::vec4& Padding() const { return _padding; }  // left, top, right, bottom
    void SetPadding(const glm::vec4& padding);
    static void Describe(Fields<LayoutGroup>& f);

protected:
    Rect Inner() const;
    Vec2 PaddingSize() const { return {_padding[0] + _padding[2], _padding[1] + _padding[3]}; }
    /// 0 left or bottom, 1 right or top: where the children stand when there is room left.
    Vec2 Alignment() const { return _align.Min; }
    void CollectChildren() const;

    mutable std::vector<RectTransform*> _children;  // kept for its memory

private:
    glm::vec4 _padding{0};
    Anchors _align{{0, 1}, {0, 1}};
};

/// What rows and columns have in common. Children keep their sizes, take those that they wish (`controls`), or share
/// the room that there is (`expands`).
class LineGroup : public LayoutGroup {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing);
    void Arrange() override;
    Vec2 PreferredSize(float width) const override;
    static void Describe(Fields<LineGroup>& f);

protected:
    explicit LineGroup(int axis) : _axis(axis) {}

private:
    Vec2 SizeOf(const RectTransform& child, Vec2 room) const;
    int _axis;  // 0 from left to right, 1 from top to bottom
    float _spacing = 0;
    bool _controlsWidth = false, _controlsHeight = false, _expandsWidth = false, _expandsHeight = false;
};
class HorizontalGroup : public LineGroup {
public:
    HorizontalGroup() : LineGroup(0) {}
};
class VerticalGroup : public LineGroup {
public:
    VerticalGroup() : LineGroup(1) {}
};

/// Cells of one size. With a number of rows it fills column after column, else row after row.
class GridGroup : public LayoutGroup {
public:
    Vec2 Cell() const { return _cell; }
    void SetCell(Vec2 cell);
    Vec2 Spacing() const { return _spacing; }
    int Columns() const { return _columns; }
    int Rows() const { return _rows; }
    void SetColumns(int columns);  // 0: as many as fit
    void Arrange() override;
    Vec2 PreferredSize(float width) const override;
    static void Describe(Fields<GridGroup>& f);

private:
    Int2 CountFor(float width) const;  // columns and rows
    Vec2 _cell{100, 100}, _spacing{0, 0};
    int _columns = 0, _rows = 0;
};
