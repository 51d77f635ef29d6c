/*
 * Finds the colliders at a point of the world. Colliders enter the list of Picking when they start
 * working and leave it when they stop, so At looks only at working ones. The point is brought into
 * the object's own space and freed of the offset, and each class then tests its plain shape there.
 */
#include "engine/scene/picking.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/scene.h"

// ---- shapes

void Collider::Describe(Fields<Collider>& f) {
    f.Base<Component>();
    f("offset", &Collider::Offset);
}
void CircleCollider::Describe(Fields<CircleCollider>& f) {
    f.Base<Collider>();
    f("radius", &CircleCollider::Radius);
}
void BoxCollider::Describe(Fields<BoxCollider>& f) {
    f.Base<Collider>();
    f("size", &BoxCollider::Size);
}
void PolygonCollider::Describe(Fields<PolygonCollider>& f) {
    f.Base<Collider>();
    f("paths", &PolygonCollider::Paths);
}

void Collider::OnEnable() {
    // Without a Picking the collider is simply not listed, and it does not join one that is made
    // later.
    if (Picking::Exists()) Picking::Get()._colliders.push_back(this);
}
void Collider::OnDisable() {
    if (!Picking::Exists()) return;
    auto& all = Picking::Get()._colliders;
    // Searches from the back, because the newest colliders end most often.
    const auto found = std::find(all.rbegin(), all.rend(), this);
    // A reverse iterator's base is one element further on, so the next one's base is the found
    // element itself. The end means that the collider was never listed.
    if (found != all.rend()) all.erase(std::next(found).base());
}

bool Collider::Contains(Vec2 point) const {
    return ShapeContains(GetObject().World().Inverse(point) - Offset);
}

Rect Collider::Bounds() const {
    const Rect shape = ShapeBounds();
    return GetObject().World().BoundsOf({shape.Min + Offset, shape.Max + Offset});
}

/// Calls `action` with each path of the collider's shape, and with how the path is mirrored.
template <class Action>
void PolygonCollider::ForEachPath(Action action) const {
    for (const Path& path : Paths) action(path, Vec2(1, 1));
    if (!Paths.empty()) return;
    // Without paths or a sprite the action is never called, so the shape contains no point.
    if (const auto* shown = GetObject().Get<SpriteRenderer>(); shown && shown->GetSprite())
        action(shown->GetSprite()->Outline, Vec2(shown->MirrorX ? -1 : 1, shown->MirrorY ? -1 : 1));
}

bool PolygonCollider::ShapeContains(Vec2 point) const {
    bool isInside = false;
    ForEachPath([&](const Path& path, Vec2 mirror) {
        // Mirroring the point instead of the corners gives the same answer, as a factor of 1 or -1
        // undoes itself.
        const Vec2 p = point * mirror;
        for (std::size_t i = 0, before = path.size() - 1; i < path.size(); before = i++) {
            const Vec2 a = path[before], b = path[i];
            // Counts the edges to the right of the point; an odd number means inside. In a square
            // from 0 to 2, the point (1, 1) has only the edge at x = 2 to its right. Because
            // isInside runs on across paths, a second path around the point flips it back, which
            // makes the hole. Level edges fail the first test, so b.y - a.y is never zero here.
            if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) isInside = !isInside;
        }
    });
    return isInside;
}

Rect PolygonCollider::ShapeBounds() const {
    bool isEmpty = true;
    Rect bounds;
    ForEachPath([&](const Path& path, Vec2 mirror) {
        for (const Vec2 corner : path) {
            const Vec2 at = corner * mirror;
            // The first corner replaces the default rectangle, which would otherwise count as part
            // of the shape. Mirroring swaps the sides, 1 to 3 becoming -3 to -1, so the limits are
            // taken from mirrored corners.
            bounds.Min = isEmpty ? at : glm::min(bounds.Min, at);
            bounds.Max = isEmpty ? at : glm::max(bounds.Max, at);
            isEmpty = false;
        }
    });
    return bounds;
}

// ---- searching

void Picking::At(Vec2 point, unsigned mask, std::vector<Hit>& hits) const {
    hits.clear();
    for (Collider* collider : _colliders) {
        Object& object = collider->GetObject();
        // The cheap layer test comes first and spares the shape test for colliders on other
        // layers.
        if (!(mask & Layers::Mask(object.Layer)) || !collider->Contains(point)) continue;
        const auto* shown = object.Get<Renderable>();
        hits.push_back({collider, &object, shown ? shown->SortingOrder() : 0});
    }
}

void RegisterPickingComponents(ComponentTypes& types) {
    // Collider itself is abstract and cannot be made, so only the concrete shapes are registered.
    types.Register<CircleCollider, BoxCollider, PolygonCollider>();
}
