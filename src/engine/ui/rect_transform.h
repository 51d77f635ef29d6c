#pragma once
#include <array>

#include "engine/core/fields.h"
#include "engine/core/geometry.h"
#include "engine/scene/scene.h"

/// The part of the parent's rectangle that a rectangle of the interface hangs on, from (0, 0) lower left to (1, 1)
/// upper right. Templates write [minX, minY, maxX, maxY] or words: "left", "top right", "center", "stretch" (all),
/// "stretch top" (the whole width at the top), "stretch left" (the whole height at the left).
struct Anchors {
    Vec2 Min{0.5f, 0.5f}, Max{0.5f, 0.5f};

    static bool Parse(std::string_view text, Anchors& out);
    float& operator[](int i) { return i < 2 ? Min[i] : Max[i - 2]; }
    const float& operator[](int i) const { return i < 2 ? Min[i] : Max[i - 2]; }
    friend bool operator==(const Anchors&, const Anchors&) = default;
};
template <>
struct ValueTypeFor<Anchors> final : TupleType<Anchors, float, 4> {
    void Text(Slot slot, std::string_view text, const ReadContext&) const override {
        if (!Anchors::Parse(text, As(slot))) Refuse(text);
    }
};

/// The rectangle of an interface object, kept relative to its parent's. It places its object, whose position is the
/// rectangle's pivot. Everything is in canvas units. What is read is up to date, except for what layout groups have yet
/// to arrange before the frame is drawn; `Rebuild` does that at once.
///
/// Fields in templates: "anchor", "pivot" (without it the edge or corner that the rectangle hangs on), "size", "offset"
/// from the anchor, "inset": [left, top, right, bottom] from the edges that it hangs on. Along a stretched side only
/// the inset counts.
class RectTransform : public Component {
public:
    const Anchors& GetAnchors() const { return _anchors; }
    Vec2 AnchorMin() const { return _anchors.Min; }
    Vec2 AnchorMax() const { return _anchors.Max; }
    Vec2 Pivot() const { return _pivot; }
    /// How far the rectangle's pivot is from its anchors.
    Vec2 AnchoredPosition() const { return Synced()._anchored; }
    /// How much larger the rectangle is than the part of the parent between its anchors.
    Vec2 SizeDelta() const { return Synced()._sizeDelta; }
    /// How far the lower left and upper right corners are from the anchors.
    Vec2 OffsetMin() const { return AnchoredPosition() - _sizeDelta * _pivot; }
    Vec2 OffsetMax() const { return AnchoredPosition() + _sizeDelta * (Vec2(1) - _pivot); }

    void SetAnchors(const Anchors& anchors);
    void SetAnchorMax(Vec2 max) { SetAnchors({_anchors.Min, max}); }
    void SetPivot(Vec2 pivot);
    void SetAnchoredPosition(Vec2 position);
    void SetSizeDelta(Vec2 delta);
    void SetOffsets(Vec2 min, Vec2 max);
    /// Sets the size and leaves the anchors as they are.
    void SetSize(Vec2 size) { SetSizeDelta(SizeDelta() + size - _size); }
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    /// Moves and sizes the rectangle to cover another one in the parent's space, with the anchors as they are.
    void Cover(const Rect& inParent);

    Vec2 Size() const { return Synced()._size; }
    /// The rectangle in its own space, where the pivot is (0, 0).
    Rect Local() const;
    Rect InParent() const;  // without rotation and scale
    /// The corners: bottom left, top left, top right, bottom right.
    std::array<Vec2, 4> LocalCorners() const;
    std::array<Vec2, 4> WorldCorners() const;
    Rect WorldBounds() const;
    /// True when the point lies in the rectangle. A side shorter than `leastSide` counts as that long.
    bool Contains(Vec2 worldPoint, float leastSide = 0) const;

    /// Arranges all that waits for layout at once, instead of before the next frame is drawn.
    void Rebuild();
    /// To be called when the content or the wished size has changed, so that layout groups are arranged again.
    void MarkForLayout();

    /// A number that grows with each change of the rectangle's size.
    unsigned Version() const { return _version; }

    /// The rectangle of an object; null when the object is no part of the interface.
    static RectTransform* Of(const Object& object);
    RectTransform* ParentRect() const;
    /// Takes over changes that were made to the object itself: another parent, another position.
    void Sync();

    static void Describe(Fields<RectTransform>& f);

protected:
    void OnCreate() override { Sync(); }
    void OnEnable() override { MarkForLayout(); }
    void OnDisable() override { MarkForLayout(); }

private:
    friend class Canvases;
    friend class Arranger;

    /// The values that a template gives for the rectangle, in any order.
    struct Given {
        Vec2 size{0, 0}, offset{0, 0};
        glm::vec4 inset{0};
        Vec2 pivot{0.5f, 0.5f};
        bool hasPivot = false;
    };
    void GiveAnchor(const Anchors& anchors);
    void GivePivot(Vec2 pivot);
    void GiveSize(Vec2 size);
    void GiveOffset(Vec2 offset);
    void GiveInset(const glm::vec4& inset);
    void Resolve();

    const RectTransform& Synced() const {
        const_cast<RectTransform*>(this)->Sync();
        return *this;
    }
    Rect AnchorArea() const;
    void Place();

    Anchors _anchors;
    Vec2 _pivot{0.5f, 0.5f}, _anchored{0, 0}, _sizeDelta{0, 0}, _size{0, 0};
    Given _given;
    Object* _parent = nullptr;  // only compared, never used
    Vec2 _placed{0, 0};         // where the rectangle has put its object
    unsigned _version = 0, _treeVersion = 0;
    int _arrangers = 0;  // enabled components of the object that arrange something
    bool _isPlaced = false, _awaitsLayout = false;
};
