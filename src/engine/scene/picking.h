#pragma once
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/geometry.h"
#include "engine/scene/component.h"

/// Base class of shapes that can be tapped or searched for. A shape stands where its object does.
class Collider : public Component {
public:
    Vec2 Offset{0, 0};

    /// Whether the shape contains a point of the world.
    bool Contains(Vec2 point) const;
    Rect Bounds() const;

    static void Describe(Fields<Collider>& f);

protected:
    /// Whether the shape contains a point of the object's own space, with the offset taken off.
    virtual bool ShapeContains(Vec2 point) const = 0;
    virtual Rect ShapeBounds() const = 0;
    void OnEnable() override;
    void OnDisable() override;
};

class CircleCollider : public Collider {
public:
    float Radius = 0.5f;
    static void Describe(Fields<CircleCollider>& f);

protected:
    bool ShapeContains(Vec2 point) const override { return point.x * point.x + point.y * point.y <= Radius * Radius; }
    Rect ShapeBounds() const override { return {Vec2(-Radius), Vec2(Radius)}; }
};

class BoxCollider : public Collider {
public:
    Vec2 Size{1, 1};
    static void Describe(Fields<BoxCollider>& f);

protected:
    bool ShapeContains(Vec2 point) const override { return ShapeBounds().Contains(point); }
    Rect ShapeBounds() const override { return {Size * -0.5f, Size * 0.5f}; }
};

/// A shape of one or several paths; what lies inside two of them is a hole. Without paths it is the outline of the
/// sprite that its object shows.
class PolygonCollider : public Collider {
public:
    using Path = std::vector<Vec2>;
    std::vector<Path> Paths;
    static void Describe(Fields<PolygonCollider>& f);

protected:
    bool ShapeContains(Vec2 point) const override;
    Rect ShapeBounds() const override;

private:
    template <class Action>
    void ForEachPath(Action action) const;
};

/// Finds what lies at a point of the world.
class Picking : public Current<Picking> {
public:
    struct Hit {
        Collider* collider;
        Object* object;
        int order;  // in which its object's picture is drawn, 0 without one
    };
    /// Refills `hits` with all working colliders at a point on the layers of `mask`, the older ones first.
    void At(Vec2 point, unsigned mask, std::vector<Hit>& hits) const;

private:
    friend class Collider;
    std::vector<Collider*> _colliders;
};

void RegisterPickingComponents(ComponentTypes& types);
