/*
 * Keeps the tree of objects, and passes changes of activity, place and life down through it. Each
 * object sits in exactly one owning list, its parent's children or the scene's roots. Activity is
 * pushed down at once, while places are only marked as unknown and worked out when World is next
 * asked. Destroy merely puts the object on the scene's list; EndBelow is what ends the components
 * and everything below.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/core/log.h"
#include "engine/scene/scene.h"

Object::Object(Scene& scene, std::string name) : Name(std::move(name)), _scene(scene) {}
Object::~Object() = default;

// ---- the tree

std::vector<std::unique_ptr<Object>>& Object::Siblings() const {
    return _parent ? _parent->_children : _scene._roots;
}

Object& Object::AddChild(std::string name) {
    return _scene.Create(std::move(name), this);
}

void Object::SetParent(Object* parent, Keep keep) {
    if (parent == _parent) return;
    for (const Object* above = parent; above; above = above->_parent)
        if (above == this) return Log::Error("'{}' cannot be put into itself", Name);

    // Read before the move, while the old parents still determine it.
    const Placement world = World();
    // Siblings follows _parent, so the old list has to be fetched before _parent changes and the
    // new one after.
    auto& from = Siblings();
    const auto at = std::find_if(from.begin(), from.end(), [&](const auto& one) { return one.get() == this; });
    std::unique_ptr<Object> self = std::move(*at);
    from.erase(at);
    _parent = parent;
    Siblings().push_back(std::move(self));
    ++_scene._treeVersion;
    PlaceChanged();
    if (keep == Keep::WorldPlace) {
        const Placement outer = parent ? parent->World() : Placement{};
        const auto degrees = [](Vec2 x) { return glm::degrees(std::atan2(x.y, x.x)); };
        // PlaceChanged has already marked the place as unknown, so the fields can be written
        // directly. A world turn of 90 degrees under a parent turned by 30 leaves 60 here.
        _rotation = degrees(world.X) - degrees(outer.X);
        // The lower limit avoids a division by zero when the new parent is scaled to nothing.
        _scale = {glm::length(world.X) / std::max(glm::length(outer.X), 1e-9f),
                  glm::length(world.Y) / std::max(glm::length(outer.Y), 1e-9f)};
        SetWorldPosition(world.Origin);
    }
    RefreshActive(!parent || parent->_active);
}

int Object::SiblingIndex() const {
    const auto& siblings = Siblings();
    return int(std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == this; }) -
               siblings.begin());
}

void Object::SetSiblingIndex(int index) {
    auto& siblings = Siblings();
    const auto first = siblings.begin();
    const auto from = first + SiblingIndex();
    // Rotating shifts only the siblings between the two places and keeps their order. In A B C D,
    // moving B to 3 gives A C D B, and moving D to 1 gives A D B C.
    const auto to = first + std::clamp(index, 0, int(siblings.size()) - 1);
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    ++_scene._treeVersion;
}

Object* Object::Find(std::string_view path) const {
    const auto slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& child : _children) {
        if (child->Name == name) {
            if (slash == path.npos) return child.get();
            // The rest of the path is again searched at any depth: "panel/title" also finds a
            // title deeper inside panel. If it is not there, the next child called panel is tried.
            if (Object* found = child->Find(path.substr(slash + 1))) return found;
        }
    }
    // Direct children take precedence; only then is the whole path looked for inside each of them.
    for (const auto& child : _children)
        if (Object* found = child->Find(path)) return found;
    return nullptr;
}

// ---- being active

void Object::SetActive(bool active) {
    if (_activeSelf == active) return;
    _activeSelf = active;
    RefreshActive(!_parent || _parent->_active);
}

void Object::RefreshActive(bool parentIsActive) {
    const bool active = _activeSelf && parentIsActive;
    // Below this object, activity depends on nothing above except _active, so an unchanged value
    // ends the walk.
    if (_active == active) return;
    _active = active;
    // Loops by index, because the components' own code may add components and children.
    for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->Refresh();
    // Passes the member rather than the local value, because a component may have switched the
    // object again in the loop above.
    for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->RefreshActive(_active);
}

// ---- place

void Object::SetPosition(Vec2 position) {
    if (_position == position) return;
    _position = position;
    PlaceChanged();
}
void Object::SetRotation(float degrees) {
    if (_rotation == degrees) return;
    _rotation = degrees;
    PlaceChanged();
}
void Object::SetScale(Vec2 scale) {
    if (_scale == scale) return;
    _scale = scale;
    PlaceChanged();
}

void Object::PlaceChanged() {
    if (!_isPlaceKnown) return;  // then nothing below is known either
    _isPlaceKnown = false;
    for (const auto& child : _children) child->PlaceChanged();
}

const Placement& Object::World() const {
    if (_isPlaceKnown) return _world;
    const Placement local = Placement::Of(_position, _rotation, _scale);
    // Asking the parent first makes all places above known as well, which is why PlaceChanged may
    // stop at an unknown one.
    _world = _parent ? _parent->World() * local : local;
    _isPlaceKnown = true;
    // Counts recalculations, not changes: three moves between two readings raise it by one.
    ++_placeVersion;
    return _world;
}

void Object::SetWorldPosition(Vec2 position) {
    SetPosition(_parent ? _parent->World().Inverse(position) : position);
}

// ---- components

Component& Object::Attach(const ComponentType& type) {
    Component& component = *_components.emplace_back(type.make());
    component._object = this;
    component._type = &type;
    return component;
}

Component& Object::Add(const ComponentType& type) {
    Component& component = Attach(type);
    // Must precede Refresh, which treats a component that is not created as not working. OnCreate
    // therefore normally runs before OnEnable.
    component._isCreated = true;
    component.OnCreate();
    component.Refresh();
    return component;
}

// ---- destroying

void Object::Destroy() {
    if (_isDestroyed) return;
    // Keeps a second call from listing the object twice.
    _isDestroyed = true;
    _scene._destroyed.emplace_back(this);
}

void Object::EndBelow() {
    // Set before any hook runs, so a Destroy called from one of them on this object does nothing.
    // Its own components end before those of its children.
    _isDestroyed = true;
    for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->End();
    for (std::size_t i = 0; i < _children.size(); ++i) _children[i]->EndBelow();
    EndWatch();
}
