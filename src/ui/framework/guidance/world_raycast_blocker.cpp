#include "ui/framework/guidance/world_raycast_blocker.h"

#include <algorithm>
#include <utility>

#include "engine/scene/picking.h"
#include "foundation/scene/scene_navigator.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"

namespace {
bool HasInterface() {
    return Scene::Get().FindComponent<UISystem>() && UISystem::TutorialFocus();
}

void SwitchSpotlightOff() {
    if (HasInterface()) UISystem::TutorialFocus()->DisableFocus();
}

void LetInterfaceListen(bool isListening) {
    if (HasInterface()) UISystem::Canvas().CanvasGroup().BlocksPointers = isListening;
}

Routine CallNextFrame(std::function<void()> callback) {
    co_await NextFrame();
    SwitchSpotlightOff();
    if (callback) callback();
}
}  // namespace

void WorldRaycastBlocker::BlockAllExcept(bool isNeedRealClick, std::function<void()> callback, Objects objects,
                                         Collider* colliderForFocus) {
    WorldRaycastBlocker& self = Instance();
    self._clickableObjects = std::move(objects);
    self._callBack = std::move(callback);
    self._isNeedRealClick = isNeedRealClick;
    self._isFocusing = false;
    self._colliderForFocus = colliderForFocus;
    LetInterfaceListen(false);
    self._autoFocus.Stop();
    if (colliderForFocus) self._autoFocus = SceneNavigator::StartCoroutine(FocusLater());
}

void WorldRaycastBlocker::Reset() {
    WorldRaycastBlocker* self = Existing();
    if (!self) return;
    self->_clickableObjects.clear();
    self->_callBack = {};
    self->_colliderForFocus = nullptr;
    self->_autoFocus.Stop();
    SwitchSpotlightOff();
    LetInterfaceListen(true);
}

void WorldRaycastBlocker::FocusOnTarget() {
    constexpr float RadiusOfOtherShapes = 5;
    WorldRaycastBlocker& self = Instance();
    if (!self._colliderForFocus || std::exchange(self._isFocusing, true)) return;
    if (auto* circle = dynamic_cast<CircleCollider*>(self._colliderForFocus.Get()))
        UISystem::TutorialFocus()->FocusOnWorldComponent(*circle, true, true);
    else
        UISystem::TutorialFocus()->FocusOnWorldComponent(*self._colliderForFocus, RadiusOfOtherShapes, true, true);
}

Routine WorldRaycastBlocker::FocusLater() {
    co_await Seconds(AutoFocus());
    FocusOnTarget();
}

bool WorldRaycastBlocker::HasTarget() {
    return IsActive() && std::ranges::any_of(Instance()._clickableObjects,
                                             [](const Ref<Object>& one) { return one && one->IsActive(); });
}

bool WorldRaycastBlocker::CheckClickForObject(const Object* object) {
    if (!IsActive()) return false;
    const auto isIt = [&](const Ref<Object>& allowed) { return allowed == object; };
    if (object && std::ranges::any_of(Instance()._clickableObjects, isIt)) return true;
    FocusOnTarget();
    return false;
}

void WorldRaycastBlocker::ClickOnObject() {
    WorldRaycastBlocker& self = Instance();
    self._clickableObjects.clear();
    self._autoFocus.Stop();
    SceneNavigator::StartCoroutine(CallNextFrame(self._callBack));
}
