#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/scene/component.h"

class Scene;

/// What stays when an object gets another parent: its place relative to the parent, or its place in the world.
enum class Keep { LocalPlace, WorldPlace };

/// A thing in the scene: a name, a place in the tree, an active flag and components for looks and behaviour. Objects
/// are made by the scene or from templates and owned by their parent.
class Object final : public Watched {
public:
    std::string Name;
    std::string Tag;  // tells what the object is on the map, such as "Road"
    int Layer = 0;    // which cameras and point searches see it; names are in `Layers`

    Scene& GetScene() const { return _scene; }

    // ---- the tree
    Object* Parent() const { return _parent; }
    /// Puts the object below another parent; null means the root of the scene.
    void SetParent(Object* parent, Keep keep = Keep::LocalPlace);
    const std::vector<std::unique_ptr<Object>>& Children() const { return _children; }
    Object& AddChild(std::string name);
    /// The object's place among its siblings, from 0; too large a number means the last place.
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirst() { SetSiblingIndex(0); }
    void SetLast() { SetSiblingIndex(1 << 30); }
    /// The first object below this one with the name, or at a path such as "panel/title"; inactive ones count.
    Object* Find(std::string_view path) const;

    // ---- being active
    bool IsActiveSelf() const { return _activeSelf; }
    /// Whether the object and all its parents are active.
    bool IsActive() const { return _active; }
    void SetActive(bool active);

    // ---- place: position, turn in degrees and scale relative to the parent
    Vec2 Position() const { return _position; }
    float Rotation() const { return _rotation; }
    Vec2 Scale() const { return _scale; }
    void SetPosition(Vec2 position);
    void SetRotation(float degrees);
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale(Vec2(scale, scale)); }
    /// Where the object stands in its root's space: in the world, or on its canvas.
    const Placement& World() const;
    Vec2 WorldPosition() const { return World().Origin; }
    void SetWorldPosition(Vec2 position);
    /// A number that grows whenever the object's place in the world may have changed, for code that keeps what depends
    /// on the place.
    unsigned PlaceVersion() const {
        World();
        return _placeVersion;
    }

    // ---- components
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(TypeOfComponent<T>()));
    }
    Component& Add(const ComponentType& type);
    /// The object's first component of class T, or with the interface T; null when there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : _components)
            if (T* found = CastComponent<T>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    /// The first component of class T on this object or the nearest one above it; null when there is none.
    template <class T>
    T* GetAbove() const {
        for (const Object* object = this; object; object = object->_parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    /// The first component of class T on this object or below it, in the order of the tree; null when there is none.
    template <class T>
    T* GetBelow(bool withInactive = false) const {
        if (!withInactive && !_active) return nullptr;
        if (T* found = Get<T>()) return found;
        for (const auto& child : _children)
            if (T* found = child->GetBelow<T>(withInactive)) return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> AllBelow(bool withInactive = false) const {
        std::vector<T*> found;
        CollectBelow(found, withInactive);
        return found;
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return _components; }

    // ---- destroying
    /// Destroys the object at the end of the frame.
    void Destroy();
    bool IsDestroyed() const { return _isDestroyed; }

    explicit Object(Scene& scene, std::string name);
    ~Object() override;

private:
    friend class Scene;
    friend class Component;
    friend class TemplatePlan;

    template <class T>
    void CollectBelow(std::vector<T*>& found, bool withInactive) const {
        if (!withInactive && !_active) return;
        for (const auto& component : _components)
            if (T* one = CastComponent<T>(component.get())) found.push_back(one);
        for (const auto& child : _children) child->CollectBelow(found, withInactive);
    }
    Component& Attach(const ComponentType& type);
    std::vector<std::unique_ptr<Object>>& Siblings() const;
    void RefreshActive(bool parentIsActive);
    void PlaceChanged();
    void EndBelow();

    Scene& _scene;
    Object* _parent = nullptr;
    std::vector<std::unique_ptr<Object>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Vec2 _position{0, 0}, _scale{1, 1};
    float _rotation = 0;
    mutable Placement _world;
    mutable unsigned _placeVersion = 1;
    mutable bool _isPlaceKnown = false;
    bool _activeSelf = true, _active = true, _isDestroyed = false;
};
