/*
 * Computes where an interface rectangle lies in its parent and moves its object there. Template
 * values gather in `_given`, and `Resolve` turns them into pivot, anchored position and size
 * delta; the setters change these directly. `Place` then derives position and size from them and
 * the parent's size, and passes a new size down to the placed children. Other code may move the
 * object or give it another parent, so `Sync` takes such changes over, the parent's first, before
 * a setter writes or a position or size is read.
 */
#include "engine/ui/rect_transform.h"

#include <glm/common.hpp>

#include "engine/scene/scene.h"
#include "engine/ui/canvases.h"

// Words may come in any order, as "stretch" is applied only after the loop and only to the axes
// that no edge word has fixed: "stretch top" gives x from 0 to 1 and y 1 to 1. Empty text means
// the centre. An unknown word, or the empty one between two blanks, fails and leaves `out`
// untouched.
bool Anchors::Parse(std::string_view text, Anchors& out) {
    Anchors anchors;
    bool stretches = false, hasX = false, hasY = false;
    while (!text.empty()) {
        const auto blank = std::min(text.find(' '), text.size());
        const std::string_view word = text.substr(0, blank);
        text.remove_prefix(std::min(blank + 1, text.size()));
        if (word == "stretch")
            stretches = true;
        else if (word == "left" || word == "right")
            hasX = true, anchors.Min.x = anchors.Max.x = word == "left" ? 0.0f : 1.0f;
        else if (word == "bottom" || word == "top")
            hasY = true, anchors.Min.y = anchors.Max.y = word == "bottom" ? 0.0f : 1.0f;
        else if (word != "center")
            return false;
    }
    if (stretches && !hasX) anchors.Min.x = 0, anchors.Max.x = 1;
    if (stretches && !hasY) anchors.Min.y = 0, anchors.Max.y = 1;
    out = anchors;
    return true;
}

void RectTransform::Describe(Fields<RectTransform>& f) {
    f("anchor", &RectTransform::GiveAnchor);
    f("pivot", &RectTransform::GivePivot);
    f("size", &RectTransform::GiveSize);
    f("offset", &RectTransform::GiveOffset);
    f("inset", &RectTransform::GiveInset);
}

RectTransform* RectTransform::Of(const Object& object) {
    static const ComponentType* const type = &TypeOfComponent<RectTransform>();
    // Compares the exact type, so a component of a derived class would not be found.
    for (const auto& component : object.Components())
        if (&component->Type() == type) return static_cast<RectTransform*>(component.get());
    return nullptr;
}
RectTransform* RectTransform::ParentRect() const {
    const Object* parent = GetObject().Parent();
    return parent ? Of(*parent) : nullptr;
}

// ---- from templates

void RectTransform::GiveAnchor(const Anchors& anchors) {
    _anchors = anchors;
    Resolve();
}
void RectTransform::GivePivot(Vec2 pivot) {
    _given.pivot = pivot;
    _given.hasPivot = true;
    Resolve();
}
void RectTransform::GiveSize(Vec2 size) {
    _given.size = size;
    Resolve();
}
void RectTransform::GiveOffset(Vec2 offset) {
    _given.offset = offset;
    Resolve();
}
void RectTransform::GiveInset(const glm::vec4& inset) {
    _given.inset = inset;
    Resolve();
}

// Works out both axes anew from all given values, which is why templates may list their fields in
// any order.
void RectTransform::Resolve() {
    const Vec2 low{_given.inset[0], _given.inset[3]}, high{_given.inset[2], _given.inset[1]};
    for (int axis = 0; axis < 2; ++axis) {
        const float min = _anchors.Min[axis], max = _anchors.Max[axis];
        if (min != max) {
            _pivot[axis] = _given.hasPivot ? _given.pivot[axis] : 0.5f;
            // With insets of 10 on the left and 30 on the right, the size delta is -40 and, at
            // pivot 0.5, the anchored position 10 - 20 = -10. In a parent 200 wide with a centred
            // pivot, the rectangle is 160 wide and runs from -90 to 70.
            _sizeDelta[axis] = -low[axis] - high[axis];
            _anchored[axis] = low[axis] + _sizeDelta[axis] * _pivot[axis] + _given.offset[axis];
        } else {
            _pivot[axis] = _given.hasPivot ? _given.pivot[axis] : min;
            _sizeDelta[axis] = _given.size[axis];
            // The inset moves a rectangle away from the edge that it is anchored to, and one anchored in the middle by
            // half the inset of each side.
            _anchored[axis] = _given.offset[axis] + low[axis] * (1 - min) - high[axis] * min;
        }
    }
    // Before the first `Sync` the parent's size may not be known yet, so the values just wait.
    if (_isPlaced) Place();
}

// ---- changes

void RectTransform::SetAnchors(const Anchors& anchors) {
    // Takes over a move made on the object itself, which `Place` would otherwise overwrite with
    // the old position.
    Sync();
    if (_anchors == anchors) return;
    _anchors = anchors;
    Place();
}
void RectTransform::SetPivot(Vec2 pivot) {
    Sync();
    if (_pivot == pivot) return;
    _pivot = pivot;
    // The size stays, but `Local` shifts, so the version has to grow here; `Place` raises it only
    // for a new size.
    ++_version;
    Place();
    // The children's anchor areas are measured from this pivot, and `Place` skips the children
    // while the size is the same.
    for (const auto& child : GetObject().Children())
        if (RectTransform* rect = Of(*child); rect && rect->_isPlaced) rect->Sync(), rect->Place();
}
void RectTransform::SetAnchoredPosition(Vec2 position) {
    Sync();
    if (_anchored == position) return;
    _anchored = position;
    Place();
}
void RectTransform::SetSizeDelta(Vec2 delta) {
    Sync();
    if (_sizeDelta == delta) return;
    _sizeDelta = delta;
    Place();
}
void RectTransform::SetOffsets(Vec2 min, Vec2 max) {
    Sync();
    _sizeDelta = max - min;
    // The reverse of `OffsetMin`, so that the lower left corner ends up `min` away from its
    // anchor.
    _anchored = min + _sizeDelta * _pivot;
    Place();
}
void RectTransform::Cover(const Rect& inParent) {
    Sync();
    const Rect area = AnchorArea();
    SetOffsets(inParent.Min - area.Min, inParent.Max - area.Max);
}

// ---- placing

Rect RectTransform::AnchorArea() const {
    // The area is in the parent's own space, where its pivot is (0, 0). The parent's size is read
    // as it stands, so the parent has to be synced beforehand.
    const RectTransform* parent = ParentRect();
    if (!parent) return {};
    const Vec2 size = parent->_size, origin = -parent->_pivot * size;
    return {origin + _anchors.Min * size, origin + _anchors.Max * size};
}

void RectTransform::Place() {
    const Rect area = AnchorArea();
    const Vec2 size = area.Size() + _sizeDelta;
    _placed = area.Min + area.Size() * _pivot + _anchored;
    GetObject().SetPosition(_placed);
    if (size == _size) return;
    // Stored before the loop, since the children read it through `AnchorArea`.
    _size = size;
    ++_version;
    for (const auto& child : GetObject().Children())  // synced, else the last change by a tween would be lost
        if (RectTransform* rect = Of(*child); rect && rect->_isPlaced) rect->Sync(), rect->Place();
    if (_isPlaced) MarkForLayout();
}

void RectTransform::Sync() {
    Object& object = GetObject();
    if (!_isPlaced) {  // others may ask while the template is still being created
        // The parent has to be placed first, because this rectangle's size is derived from the
        // parent's.
        if (RectTransform* parent = ParentRect()) parent->Sync();
        _parent = object.Parent();
        _treeVersion = object.GetScene().TreeVersion();
        _anchored += object.Position();  // canvases in the world have a position
        Place();
        _isPlaced = true;
        return;
    }
    // The parent is looked at again only when the scene's tree version has moved on, which keeps
    // the frequent calls from getters cheap.
    if (const unsigned tree = object.GetScene().TreeVersion(); tree != _treeVersion) {
        _treeVersion = tree;
        if (RectTransform* parent = ParentRect()) parent->Sync();
        if (_parent != object.Parent()) {
            _parent = object.Parent();
            if (object.Position() != _placed) {  // an object that keeps its place in the world also keeps its size
                const Rect area = AnchorArea();
                // Solves the equations of `Place` backwards, so that the call below arrives at the
                // same size and position under the new parent. An object whose position is
                // unchanged keeps its delta and offset instead, and is laid out afresh.
                _sizeDelta = _size - area.Size();
                _anchored = object.Position() - area.Min - area.Size() * _pivot;
            }
            Place();
            MarkForLayout();
        }
    }
    if (object.Position() != _placed) {
        // If a tween has moved the object from 40 to 50, the anchored position grows by 10. The
        // object is already in place, so nothing needs placing.
        _anchored += object.Position() - _placed;
        _placed = object.Position();
    }
}

void RectTransform::MarkForLayout() {
    if (Canvases::Exists()) Canvases::Get().MarkForLayout(*this);
}
void RectTransform::Rebuild() {
    Sync();
    Canvases::Get().Arrange();
}

// ---- reading

Rect RectTransform::Local() const {
    const Vec2 size = Size();
    return {-_pivot * size, (Vec2(1) - _pivot) * size};
}
Rect RectTransform::InParent() const {
    // `Local` has synced by now, so `_placed` is up to date.
    const Rect local = Local();
    return {_placed + local.Min, _placed + local.Max};
}
std::array<Vec2, 4> RectTransform::LocalCorners() const {
    const Rect r = Local();
    return {r.Min, Vec2{r.Min.x, r.Max.y}, r.Max, Vec2{r.Max.x, r.Min.y}};
}
std::array<Vec2, 4> RectTransform::WorldCorners() const {
    auto corners = LocalCorners();
    for (Vec2& corner : corners) corner = GetObject().World().Apply(corner);
    return corners;
}
Rect RectTransform::WorldBounds() const {
    const Rect local = Local();
    return GetObject().World().BoundsOf(local);
}
bool RectTransform::Contains(Vec2 worldPoint, float leastSide) const {
    // Widens only sides that are too short, by half of what is missing at each end: with
    // `leastSide` 40, a size of 10 by 60 gets margins of 15 and 0.
    const Vec2 margin = glm::max(Vec2(leastSide) - Size(), Vec2(0)) * 0.5f;
    const Rect local{Local().Min - margin, Local().Max + margin};
    const Placement& world = GetObject().World();
    // The axes are parallel or zero, as with a scale of 0, so the placement has no inverse and the
    // rectangle contains nothing.
    const bool isFlat = world.X.x * world.Y.y == world.X.y * world.Y.x;
    return !isFlat && local.Contains(world.Inverse(worldPoint));
}
