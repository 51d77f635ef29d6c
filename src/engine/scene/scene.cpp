/*
 * Keeps the tree of objects and passes the frame loop's calls on to their components. Components
 * may come and go during a round of calls, so the call lists keep their indexes steady until the
 * round is over. Destroyed objects stay in the tree until `Sweep`, which ends their components,
 * then frees ended routines and only then deletes the objects. The scene's destructor keeps to the
 * same order.
 */
#include "engine/scene/scene.h"

#include <fmt/format.h>
#include <algorithm>
#include <stdexcept>

namespace Layers {
int ByName(std::string_view name) {
    // The last three names have no constant in `Layers`, so their numbers stand here.
    static constexpr std::pair<std::string_view, int> names[] = {
        {"Default", Default}, {"Water", Water},         {"UI", UI},       {"MainCamera", MainCamera}, {"Unit", Unit},
        {"Zones", Zones},     {"Highlight", Highlight}, {"OverGlow", 14}, {"TransactionTile", 11},    {"Tools", 13}};
    for (const auto& [known, layer] : names)
        if (known == name) return layer;
    return -1;
}
}  // namespace Layers

namespace {

/// Names the component's field at an address, such as "HarbourWindow._title of the object harbour". Empty when no
/// component of these objects or of those below them has a field there.
std::string FieldAt(const void* address, const std::vector<std::unique_ptr<Object>>& objects) {
    for (const auto& object : objects) {
        for (const auto& component : object->Components()) {
            const ComponentType& type = component->Type();
            // A field matches when its address within this component's record is the one sought;
            // fields with a `set` are passed over.
            for (const Field& field : type.table().fields)
                if (!field.set && field.At(type.record(*component)) == address)
                    return fmt::format("{}.{} of the object {}", type.name, field.name, object->Name);
        }
        if (std::string found = FieldAt(address, object->Children()); !found.empty()) return found;
    }
    return {};
}

}  // namespace

// Always throws. `function` must be a signature that contains "T = ": from one that ends in "[with
// T = Camera]" the message takes "Camera", up to the first ';' or ']'. Without a scene the field
// cannot be named, and a general phrase stands in for it.
void FollowedEmpty(const void* ref, const char* function) {
    const std::string field = Scene::Exists() ? FieldAt(ref, Scene::Get().Roots()) : "";
    std::string_view target = function;
    target.remove_prefix(target.find("T = ") + 4);
    throw std::logic_error(fmt::format("{} is an empty Ref<{}>: its template names none, or it is gone",
                                       field.empty() ? "what was followed" : field,
                                       target.substr(0, target.find_first_of(";]"))));
}

void Scene::CallList::Remove(Component& component) {
    const auto at = std::find(_components.begin(), _components.end(), &component);
    if (at == _components.end()) return;
    // Erasing during a round would shift the later components and make `ForEach` skip one, so a
    // null holds the position.
    if (_isRunning) {
        *at = nullptr;
        _hasHoles = true;
    } else {
        _components.erase(at);
    }
}

template <class Action>
void Scene::CallList::ForEach(Action action) {
    _isRunning = true;
    // Fixed before the round, which leaves out components added during it. The loop goes by index,
    // since adding may move the vector's storage.
    const std::size_t count = _components.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = _components[i]) action(*component);
    _isRunning = false;
    if (_hasHoles) std::erase(_components, nullptr);
    _hasHoles = false;
}

Scene::Scene() = default;

Scene::~Scene() {
    // Reads the size anew on each pass, so roots that are added while others end are ended too.
    for (std::size_t i = 0; i < _roots.size(); ++i) _roots[i]->EndBelow();
    if (Routines::Exists()) Routines::Get().Sweep();
    _roots.clear();
}

Object& Scene::Create(std::string name, Object* parent) {
    auto& siblings = parent ? parent->_children : _roots;
    // The tree owns each object through its own pointer, so the returned reference stays valid
    // when the list of siblings grows.
    Object& object = *siblings.emplace_back(std::make_unique<Object>(*this, std::move(name)));
    object._parent = parent;
    object._active = !parent || parent->_active;
    if (parent) object.Layer = parent->Layer;
    ++_treeVersion;
    return object;
}

// Tries the path from the roots themselves first: for "harbour/crane" it asks each root named
// "harbour" for "crane". Only if that fails does it ask every root for the whole path.
Object* Scene::Find(std::string_view path) const {
    const auto slash = path.find('/');
    for (const auto& root : _roots) {
        if (root->Name != path.substr(0, slash)) continue;
        if (slash == path.npos) return root.get();
        if (Object* found = root->Find(path.substr(slash + 1))) return found;
    }
    for (const auto& root : _roots)
        if (Object* found = root->Find(path)) return found;
    return nullptr;
}

void Scene::Update() {
    _starting.ForEach([&](Component& component) {
        // Removed before `OnStart`, so that the component gets it only once. As the round is
        // running, this leaves a hole.
        _starting.Remove(component);
        component._isStarted = true;
        component.OnStart();
    });
    _updates.ForEach([](Component& component) { component.OnUpdate(); });
}

void Scene::LateUpdate() {
    _lateUpdates.ForEach([](Component& component) { component.OnLateUpdate(); });
}

void Scene::Sweep() {
    // Repeats until no destroyed object is left, because objects may destroy others as they end.
    while (!_destroyed.empty()) {
        // Goes by index up to the current size, because ending an object may destroy others, which
        // join this list and are ended in the same pass.
        for (std::size_t i = 0; i < _destroyed.size(); ++i) {
            Object* object = _destroyed[i].Get();
            if (!object) continue;  // gone with a parent
            object->EndBelow();
            _ended.push_back(object);
        }
        _destroyed.clear();
        // Frees routines before the objects that they ran on.
        if (Routines::Exists()) Routines::Get().Sweep();
        for (Object* object : _ended) {
            auto& siblings = object->Siblings();
            siblings.erase(
                std::find_if(siblings.begin(), siblings.end(), [&](const auto& one) { return one.get() == object; }));
        }
        _ended.clear();
        ++_treeVersion;
    }
    // Needed for frames in which routines ended but no object was destroyed, as the loop above
    // then does nothing.
    if (Routines::Exists()) Routines::Get().Sweep();
}

template <class Action>
void Scene::ForEachWorking(Action action) {
    // The references turn empty when a component goes, and such ones are skipped. Whether a
    // component works is asked only while collecting, parents before children.
    std::vector<Ref<Component>> working;  // a list of its own: the calls may change the tree
    const auto collect = [&](const auto& self, const Object& object) -> void {
        for (const auto& component : object.Components())
            if (component->IsWorking()) working.emplace_back(component.get());
        for (const auto& child : object.Children()) self(self, *child);
    };
    for (const auto& root : _roots) collect(collect, *root);
    for (const auto& component : working)
        if (component) action(*component);
}
void Scene::Pause(bool isPaused) {
    ForEachWorking([=](Component& c) { c.OnPause(isPaused); });
}
void Scene::Focus(bool hasFocus) {
    ForEachWorking([=](Component& c) { c.OnFocus(hasFocus); });
}
void Scene::Quit() {
    ForEachWorking([](Component& c) { c.OnQuit(); });
}
