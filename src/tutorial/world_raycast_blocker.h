#pragma once
#include <functional>
#include <vector>

#include "foundation/scene/singletons.h"

/// Lets the player tap only what a tutorial's step is about.
///
///     WorldRaycastBlocker::BlockAllExcept(false, [] { NextStep(); }, {&townHall});
class WorldRaycastBlocker : public HiddenSingleton<WorldRaycastBlocker> {
public:
    using Objects = std::vector<Ref<Object>>;

    /// `callback` runs in the frame after the tap. The tap itself reaches the game only with `isNeedRealClick`.
    static void BlockAllExcept(bool isNeedRealClick, std::function<void()> callback, Objects objects);
    static void Reset();

    static bool IsActive() { return Existing() && !Existing()->_clickableObjects.empty(); }
    static bool IsNeedRealClick() { return Existing() && Existing()->_isNeedRealClick; }

    // ---- told by the one who finds what was tapped
    /// Whether the object may be tapped; `object` is null when the tap has met nothing.
    static bool CheckClickForObject(const Object* object);
    /// One that may be was tapped: the others may be again, too.
    static void ClickOnObject();

private:
    Objects _clickableObjects;
    std::function<void()> _callBack;
    bool _isNeedRealClick = false;
};
