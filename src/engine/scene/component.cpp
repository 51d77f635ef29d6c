/*
 * Switches components on and off and ends them. Changes to a component's own switch, its creation
 * or its object's activity all meet in Refresh, which acts only when the outcome differs from the
 * last one.
 */
#include "engine/scene/component.h"

#include "engine/scene/scene.h"

void Component::Describe(Fields<Component>& f) {
    f("enabled", &Component::SetEnabled);
}

void Component::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (_isCreated) Refresh();
}

bool Component::IsWorking() const {
    return _isWorking;
}

void Component::Refresh() {
    const bool works = _isCreated && _enabled && _object->IsActive();
    if (works == _isWorking) return;
    // Set before the hooks run, and the lists are filled before OnEnable, so a component that
    // disables itself there is taken out again by the nested call.
    _isWorking = works;
    Scene& scene = _object->GetScene();
    if (works) {
        if (!_isStarted) scene._starting.Add(*this);
        if (_type->hasUpdate) scene._updates.Add(*this);
        if (_type->hasLateUpdate) scene._lateUpdates.Add(*this);
        OnEnable();
    } else {
        if (!_isStarted) scene._starting.Remove(*this);
        if (_type->hasUpdate) scene._updates.Remove(*this);
        if (_type->hasLateUpdate) scene._lateUpdates.Remove(*this);
        StopAll();
        OnDisable();
    }
}

void Component::End() {
    if (!_isCreated) return;
    // With the flag cleared, Refresh switches a working component off, so OnDisable comes before
    // OnDestroy.
    _isCreated = false;
    Refresh();
    OnDestroy();
    EndWatch();
}

const ComponentType* ComponentTypes::Find(std::string_view name) const {
    const auto found = _types.find(name);
    return found == _types.end() ? nullptr : found->second;
}
