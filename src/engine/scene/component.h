#pragma once
#include <concepts>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "engine/core/fields.h"
#include "engine/scene/routine.h"

class Object;
class Scene;
struct ComponentType;

/// Base class of components, which give an object a look or a behaviour. The scene calls only the functions that a
/// derived class overrides, such as `OnUpdate`.
class Component : public RoutineHost {
public:
    Object& GetObject() const { return *_object; }
    const ComponentType& Type() const { return *_type; }

    /// The component's own switch; the component works while it is on and the object is active.
    bool IsEnabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool IsWorking() const;

    /// Another component of the same object; null when there is none of class T.
    template <class T>
    T* Get() const;

    static void Describe(Fields<Component>& f);

protected:
    /// Runs once the component's object is complete: inside `Add`, or at the end of a template's instantiation.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    /// Runs before the component's first update.
    virtual void OnStart() {}
    virtual void OnUpdate() {}
    /// Runs after all updates, routines and motion of the frame: for components that follow others.
    virtual void OnLateUpdate() {}
    /// Runs when the component is switched off, its object or a parent goes inactive, and before it is destroyed.
    virtual void OnDisable() {}
    virtual void OnDestroy() {}
    virtual void OnPause(bool /*isPaused*/) {}
    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnQuit() {}

    bool CanRunRoutines() const override { return IsWorking(); }

private:
    friend class Object;
    friend class Scene;
    friend class TemplatePlan;
    void Refresh();
    void End();

    Object* _object = nullptr;
    const ComponentType* _type = nullptr;
    bool _enabled = true, _isWorking = false, _isCreated = false, _isStarted = false;
};

/// What the scene has to know of a class of components.
struct ComponentType {
    std::string_view name;  // as templates call it; the class's name
    std::unique_ptr<Component> (*make)();
    const FieldTable& (*table)();
    /// Returns the address in a component from which the field table counts the places of fields.
    void* (*record)(Component&);
    bool hasUpdate, hasLateUpdate;
};

template <class T>
concept ComponentClass = std::derived_from<T, Component>;

namespace component_detail {
/// The name of a class, cut out of what the compiler calls this function.
template <class T>
constexpr std::string_view NameOfClass() {
    std::string_view text = __PRETTY_FUNCTION__;
    text.remove_prefix(text.find("T = ") + 4);
    text = text.substr(0, text.find_first_of(";]"));
    if (const auto scope = text.rfind("::"); scope != text.npos) text.remove_prefix(scope + 2);
    return text;
}
/// The class T itself, or the nearest base class that has a field table.
template <class T>
std::type_identity<T> DescribedClass(void (*)(Fields<T>&));
template <class T>
using Described = typename decltype(DescribedClass(&T::Describe))::type;

/// Reaches a component's protected functions, to see whether its class overrides them. The class must not make them
/// private.
template <class T>
struct Calls : T {
    template <class M>
    struct ClassOf;
    template <class C>
    struct ClassOf<void (C::*)()> {
        using Type = C;
    };
    static constexpr bool HasUpdate = !std::is_same_v<typename ClassOf<decltype(&Calls::OnUpdate)>::Type, Component>;
    static constexpr bool HasLateUpdate =
        !std::is_same_v<typename ClassOf<decltype(&Calls::OnLateUpdate)>::Type, Component>;
};
}  // namespace component_detail

template <ComponentClass T>
const ComponentType& TypeOfComponent() {
    static const ComponentType type{
        component_detail::NameOfClass<T>(),
        []() -> std::unique_ptr<Component> { return std::make_unique<T>(); },
        &TableOf<component_detail::Described<T>>,
        [](Component& component) -> void* {
            return static_cast<component_detail::Described<T>*>(static_cast<T*>(&component));
        },
        component_detail::Calls<T>::HasUpdate,
        component_detail::Calls<T>::HasLateUpdate,
    };
    return type;
}

template <class T>
T* CastComponent(Component* component) {
    if constexpr (std::is_same_v<T, Component>)
        return component;
    else
        return dynamic_cast<T*>(component);
}

/// The components that templates may name. Folders register theirs when the application starts.
class ComponentTypes : public Current<ComponentTypes> {
public:
    template <ComponentClass... T>
    void Register() {
        (Add(TypeOfComponent<T>()), ...);
    }
    const ComponentType* Find(std::string_view name) const;

private:
    void Add(const ComponentType& type) { _types[type.name] = &type; }
    std::map<std::string_view, const ComponentType*> _types;
};

/// Reads references in templates: "#title" in a field of type `Ref<Label>` means the Label of the object called title.
template <class T>
struct ValueTypeFor<Ref<T>> final : TypedValue<Ref<T>> {
    const char* Expected() const override { return "the #name of an object"; }
    void Write(JsonWriter& out, const void*, FieldFlags) const override { out.Null(); }
    void Text(Slot slot, std::string_view text, const ReadContext& context) const override;
};
