#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/scene/object.h"

/// The layers of objects, by which cameras, point searches and effects select.
namespace Layers {
constexpr int Default = 0, Water = 4, UI = 5, MainCamera = 8, Unit = 9, Zones = 10, Highlight = 12;
constexpr unsigned Mask(int layer) {
    return 1u << layer;
}
int ByName(std::string_view name);  // -1 when there is none
}  // namespace Layers

/// All objects of the running application, and the calls that their components get.
class Scene : public Current<Scene> {
public:
    Scene();
    ~Scene();

    Object& Create(std::string name, Object* parent = nullptr);
    const std::vector<std::unique_ptr<Object>>& Roots() const { return _roots; }
    /// Finds an object by name or path from any root, inactive ones too; null when there is none.
    Object* Find(std::string_view path) const;
    /// The first component of class T on an active object of the scene; null when there is none.
    template <class T>
    T* FindComponent() const {
        for (const auto& root : _roots)
            if (T* found = root->GetBelow<T>()) return found;
        return nullptr;
    }

    /// A number that grows when objects come, go or change places in the tree, for code that keeps their order.
    unsigned TreeVersion() const { return _treeVersion; }

    // ---- called by the frame loop
    void Update();
    void LateUpdate();
    /// Removes the objects destroyed during the frame, and frees the ended routines.
    void Sweep();
    void Pause(bool isPaused);
    void Focus(bool hasFocus);
    void Quit();

private:
    friend class Object;
    friend class Component;

    /// A list of components that want a call each frame. Components removed during a round leave holes, closed after
    /// it.
    class CallList {
    public:
        void Add(Component& component) { _components.push_back(&component); }
        void Remove(Component& component);
        /// Calls `action` for each component in the list; one that is added meanwhile waits for the next round.
        template <class Action>
        void ForEach(Action action);

    private:
        std::vector<Component*> _components;
        bool _isRunning = false, _hasHoles = false;
    };
    template <class Action>
    void ForEachWorking(Action action);

    std::vector<std::unique_ptr<Object>> _roots;
    std::vector<Ref<Object>> _destroyed;
    std::vector<Object*> _ended;
    CallList _updates, _lateUpdates, _starting;
    unsigned _treeVersion = 0;
};

template <class T>
T* Component::Get() const {
    return _object->Get<T>();
}

template <class T>
void ValueTypeFor<Ref<T>>::Text(Slot slot, std::string_view text, const ReadContext& context) const {
    if (text.empty() || text.front() != '#') this->Refuse(text);
    Object* object = context.Resolve(text.substr(1));
    if (!object) throw JsonError("there is no object " + std::string(text));
    Ref<T>& ref = *static_cast<Ref<T>*>(slot.target);
    if constexpr (std::is_same_v<T, Object>) {
        ref = object;
    } else {
        ref = object->template Get<T>();
        if (!ref) throw JsonError(std::string(text) + " has no " + std::string(component_detail::NameOfClass<T>()));
    }
}
