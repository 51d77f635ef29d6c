#pragma once
#include <string>

#include "engine/scene/scene.h"

/// Bases of components of which the scene has one: found, or made when there is none. Everyone can get the instance of
/// a `MonoSingleton`; a `HiddenSingleton` offers others only its class's static functions.
template <class T>
class HiddenSingleton : public Component {
protected:
    static T& Instance() {
        if (!_instance) _instance = Scene::Get().FindComponent<T>();
        if (!_instance) _instance = &Scene::Get().Create(std::string(TypeOfComponent<T>().name)).template Add<T>();
        return *_instance;
    }
    /// Returns the instance; null when there is none yet.
    static T* Existing() { return _instance.Get(); }

    /// Makes this component the instance if there is none. Overriding functions call this one first.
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
