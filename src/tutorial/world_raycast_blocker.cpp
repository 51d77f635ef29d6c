/*
 * Keeps the list of world objects that may be tapped and the callback for such a tap. `Reset` and
 * the check use `Existing`, and so do nothing or answer false while there is no blocker.
 */
#include "tutorial/world_raycast_blocker.h"

#include <algorithm>

#include "foundation/scene/scene_navigator.h"

namespace {
Routine CallNextFrame(std::function<void()> callback) {
    co_await NextFrame();
    if (callback) callback();
}
}  // namespace

void WorldRaycastBlocker::BlockAllExcept(bool isNeedRealClick, std::function<void()> callback, Objects objects) {
    WorldRaycastBlocker& self = Instance();
    self._clickableObjects = std::move(objects);
    self._callBack = std::move(callback);
    self._isNeedRealClick = isNeedRealClick;
}

void WorldRaycastBlocker::Reset() {
    if (!Existing()) return;
    Existing()->_clickableObjects.clear();
    Existing()->_callBack = {};
}

bool WorldRaycastBlocker::CheckClickForObject(const Object* object) {
    return object && Existing() &&
           std::ranges::any_of(Existing()->_clickableObjects, [&](const auto& allowed) { return allowed == object; });
}

void WorldRaycastBlocker::ClickOnObject() {
    // Only the list is emptied. The coroutine gets its own copy of the callback, so a new
    // `BlockAllExcept` before the next frame doesn't replace it.
    Instance()._clickableObjects.clear();
    SceneNavigator::StartCoroutine(CallNextFrame(Instance()._callBack));
}
