#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// A component whose objects come and go often and are kept in between.
class IPoolObject {
public:
    virtual ~IPoolObject() = default;
    /// The first set-up, of a new object only.
    virtual void InitialInitialize() = 0;
    /// The set-up of one that has been used before.
    virtual void Initialize() = 0;
    /// It goes back to the pool: hide, and let go of what belongs to others.
    virtual void DestroyObject() = 0;

private:
    friend class PoolObjectsManager;
    const ComponentType* _pool = nullptr;  // the class under which it was asked for
    bool _isIdle = false;
};

template <class T>
concept PoolObject = std::derived_from<T, Component> && std::derived_from<T, IPoolObject>;

/// Hands out objects of templates, and takes them back for the next who wants one:
///
///     IncomePopUpText* text = PoolObjectsManager::GetInstance<IncomePopUpText>(SceneNavigator::..., parent);
///     PoolObjectsManager::DestroyInstance(text);
class PoolObjectsManager final : public Representative<PoolObjectsManager>, public IManager {
public:
    /// An object that was used before keeps its place in the world under its new parent. Null when there is no such
    /// template.
    template <PoolObject T>
    static T* GetInstance(const std::string& templateName, Object* parent = nullptr) {
        if (IPoolObject* idle = Instance()->Take(TypeOfComponent<T>(), parent)) return dynamic_cast<T*>(idle);
        T* made = Templates::Get().Create<T>(templateName, parent);
        if (made) Instance()->Begin(*made, TypeOfComponent<T>());
        return made;
    }
    /// Gives an object back to its pool. Harmless with null, with one that is gone, and twice.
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
        _instances;  // idle ones, the last returned at the back
};
