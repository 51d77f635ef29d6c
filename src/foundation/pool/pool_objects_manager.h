#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Base of components whose objects come and go often. Between uses, they wait in a pool.
class IPoolObject {
public:
    virtual ~IPoolObject() = default;
    /// Sets up an object that was just made, before its first use.
    virtual void InitialInitialize() = 0;
    /// Sets up a used object that leaves the pool.
    virtual void Initialize() = 0;
    /// Called when the object goes back to the pool: hides it, and drops its references to other objects.
    virtual void DestroyObject() = 0;

private:
    friend class PoolObjectsManager;
    const ComponentType* _pool = nullptr;  // the class under which the object was asked for
    bool _isIdle = false;
};

template <class T>
concept PoolObject = std::derived_from<T, Component> && std::derived_from<T, IPoolObject>;

/// Hands out objects made from templates, and takes them back to use them again:
///
///     IncomePopUpText* text = PoolObjectsManager::GetInstance<IncomePopUpText>(SceneNavigator::..., parent);
///     PoolObjectsManager::DestroyInstance(text);
class PoolObjectsManager final : public Representative<PoolObjectsManager>, public IManager {
public:
    /// Returns an object from the pool, or a new one when none is idle. A used object keeps its place in the world
    /// under its new parent. Null when there is no such template.
    template <PoolObject T>
    static T* GetInstance(const std::string& templateName, Object* parent = nullptr) {
        if (IPoolObject* idle = Instance()->Take(TypeOfComponent<T>(), parent)) return dynamic_cast<T*>(idle);
        T* made = Templates::Get().Create<T>(templateName, parent);
        if (made) Instance()->Begin(*made, TypeOfComponent<T>());
        return made;
    }
    /// Gives an object back to its pool, unless it is null, destroyed, or back already.
    template <PoolObject T>
    static void DestroyInstance(T* object) {
        if (object) Instance()->Put(*object, *object);
    }

    Routine Load(GameState state) override;

private:
    IPoolObject* Take(const ComponentType& type, Object* parent);
    static void Begin(IPoolObject& object, const ComponentType& type);
    void Put(IPoolObject& object, const Component& component);

    std::map<const ComponentType*, std::vector<Ref<IPoolObject>>>
        _instances;  // idle objects, the last returned at the back
};
