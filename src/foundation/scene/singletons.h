#pragma once
#include <string>

#include "engine/scene/scene.h"

/// Bases of components of which the scene has one: it is found, or made when there is none. Only its own class can get
/// the instance of a `HiddenSingleton`, whose static functions are what others call; everyone can get that of a
/// `MonoSingleton`.
template <class T>
class HiddenSingleton : public Component {
protected:
    static T& Instance() {
        if (!_instance) _instance = Scene::Get().FindComponent<T>();
        if (!_instance) _instance = &Scene::Get().Create(std::string(TypeOfComponent<T>().name)).template Add<T>();
        return *_instance;
    }
    /// Returns the instance if there is one already, or else null.
    static T* Existing() { return _instance.Get(); }

    /// Makes this component the instance if there is none. Classes that override this function call it first.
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
