#pragma once
#include <vector>

#include "engine/ui/rect_transform.h"

/// A component that knows which size it wants: a text or a layout group.
class Measured {
public:
    virtual ~Measured() = default;
    /// The size that the content wants. Lines of text break at `width`, or not at all if it is 0.
    virtual Vec2 PreferredSize(float width) const = 0;
};

/// What a layout group should know of one of its children.
class LayoutElement : public Component {
public:
    /// True when layout groups leave the object where it is.
    bool Ignored() const { return _ignored; }
    void SetIgnored(bool ignored);
    /// The size that the object asks for; a side below 0 is as long as the content wants.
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

/// A component that sizes or places rectangles when something about them has changed; see `Canvases::Arrange`.
class Arranger : public Component {
public:
    RectTransform& Area() const { return *_area; }
    /// `Fit` sizes the arranger's own rectangle, `Arrange` places the children. First all arrangers of an object fit,
    /// then all arrange.
    virtual void Fit() {}
    virtual void Arrange() {}

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void Changed() { Area().MarkForLayout(); }

    /// The size that a rectangle's `LayoutElement`, text or group wants, or else the size that the rectangle has.
    static Vec2 Measure(const RectTransform& rect, float width);

private:
    friend class Canvases;
    RectTransform* _area = nullptr;
};

/// Makes its object's rectangle as large as the content wants.
class SizeFitter : public Arranger {
public:
    bool FitsWidth = false, FitsHeight = false;
    void Fit() override;
    static void Describe(Fields<SizeFitter>& f);
};

/// Places the active children of its object side by side, in their order.
class LayoutGroup : public Arranger, public Measured {
public:
    const glm::vec4& Padding() const { return _padding; }  // left, top, right, bottom
    void SetPadding(const glm::vec4& padding);
    static void Describe(Fields<LayoutGroup>& f);

protected:
    Rect Inner() const;
    Vec2 PaddingSize() const { return {_padding[0] + _padding[2], _padding[1] + _padding[3]}; }
    /// Where the children stand when there is room left: 0 is left or bottom, 1 right or top.
    Vec2 Alignment() const { return _align.Min; }
    void CollectChildren() const;

    mutable std::vector<RectTransform*> _children;  // kept to reuse its memory

private:
    glm::vec4 _padding{0};
    Anchors _align{{0, 1}, {0, 1}};
};

/// What layout groups in rows and in columns have in common. Children keep their sizes, take those that they wish
/// (`controls`), or share the room that there is (`expands`).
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

/// Places the children of its object in cells of one size. With a number of rows it fills column after column, else row
/// after row.
class GridGroup : public LayoutGroup {
public:
    Vec2 Cell() const { return _cell; }
    Vec2 Spacing() const { return _spacing; }
    int Columns() const { return _columns; }
    int Rows() const { return _rows; }
    void Arrange() override;
    Vec2 PreferredSize(float width) const override;
    static void Describe(Fields<GridGroup>& f);

private:
    Int2 CountFor(float width) const;  // columns and rows
    Vec2 _cell{100, 100}, _spacing{0, 0};
    int _columns = 0, _rows = 0;
};
