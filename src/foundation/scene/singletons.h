#pragma once
#include <string>

#include "engine/scene/scene.h"

/// Components of which the scene has one: it is found, or made when there is none. `HiddenSingleton` leaves that to its
/// own class, whose static functions are what others call; of a `MonoSingleton` everyone may take the `Instance`.
template <class T>
class HiddenSingleton : public Component {
protected:
    static T& Instance() {
        if (!_instance) _instance = Scene::Get().FindComponent<T>();
        if (!_instance) _instance = &Scene::Get().Create(std::string(TypeOfComponent<T>().name)).template Add<T>();
        return *_instance;
    }
    /// The same without making one.
    static T* Existing() { return _instance.Get(); }

    /// Deriving classes that override it call it first.
    void OnCreate() override {
        if (!_instance) _instance = static_cast<T*>(this);
    }

private:
    static inline Ref<T> _instance;
};

template <class T>
class MonoSingleton : public Component {
public:
    static T& Instance() {
        if (!_instance) _instance = Scene::Get().FindComponent<T>();
        if (!_instance)
            _instance = &Scene::Get().Create("(singleton) " + std::string(TypeOfComponent<T>().name)).template Add<T>();
        return *_instance;
    }

private:
    static inline Ref<T> _instance;
};
