/*
 * Keeps returned objects in one list per component type, for reuse. `Begin` ties a new object to
 * its list, `Put` shuts it down and stores it, and `Take` revives the one stored last, or returns
 * null when none is left.
 */
#include "foundation/pool/pool_objects_manager.h"

Routine PoolObjectsManager::Load(GameState) {
    Initialize(this);
    co_return;
}

IPoolObject* PoolObjectsManager::Take(const ComponentType& type, Object* parent) {
    auto& idle = _instances[&type];
    while (!idle.empty()) {
        const Ref<IPoolObject> last = std::move(idle.back());
        idle.pop_back();
        if (!last) continue;  // destroyed together with its parent
        // The component may still be there while its object is already destroyed, so both are
        // checked.
        Object& object = dynamic_cast<Component&>(*last).GetObject();
        if (object.IsDestroyed()) continue;
        last->_isIdle = false;
        last->Initialize();
        if (parent) object.SetParent(parent, Keep::WorldPlace);
        return last.Get();
    }
    return nullptr;
}

void PoolObjectsManager::Begin(IPoolObject& object, const ComponentType& type) {
    object._pool = &type;
    object.InitialInitialize();
}

void PoolObjectsManager::Put(IPoolObject& object, const Component& component) {
    if (object._isIdle || component.GetObject().IsDestroyed()) return;
    object._isIdle = true;  // set first, as `DestroyObject` may end things that return the object once more
    object.DestroyObject();
    // The type given to `Begin` decides the list; an object that never went through it is filed
    // under its own type.
    _instances[object._pool ? object._pool : &component.Type()].emplace_back(&object);
}
