#pragma once
#include <functional>
#include <vector>

#include "foundation/debug/debug_options.h"
#include "foundation/scene/singletons.h"

class Collider;

/// Lets the player tap only what a tutorial's step is about in the city, and nothing on the interface:
///
///     WorldRaycastBlocker::BlockAllExcept(false, [] { NextStep(); }, {&townHall}, collider);
class WorldRaycastBlocker : public HiddenSingleton<WorldRaycastBlocker> {
public:
    using Objects = std::vector<Ref<Object>>;
    /// Seconds until the spotlight shows what to tap in the city.
    static float AutoFocus() { return DebugOptions::Current().AutoFocusInTutorial.value_or(12); }

    /// Lets the player tap only `objects` in the city. `callback` runs in the frame after the tap, which reaches the
    /// game only with `isNeedRealClick`. A miss brings the spotlight onto `colliderForFocus`.
    static void BlockAllExcept(bool isNeedRealClick, std::function<void()> callback, Objects objects,
                               Collider* colliderForFocus = nullptr);
    /// Blocks all taps on the interface, but none in the city: only `BlockAllExcept` with objects blocks those.
    static void BlockAll() { BlockAllExcept(false, {}, {}); }
    static void Reset();
    static void FocusOnTarget();

    static bool IsActive() { return Existing() && !Existing()->_clickableObjects.empty(); }
    /// Whether one of the objects that the player may tap is still in the city.
    static bool HasTarget();
    /// How often the player has ever tapped what they were asked to in the city.
    static int ObeyedTaps() { return Existing() ? Existing()->_obeyedTaps : 0; }
    static bool IsNeedRealClick() { return Existing() && Existing()->_isNeedRealClick; }

    // ---- called by the code that finds what was tapped
    /// Whether the object may be tapped; `object` is null when the tap has met nothing.
    static bool CheckClickForObject(const Object* object);
    /// Called when the player has tapped an object that the tutorial asked for: lets them tap all others again.
    static void ClickOnObject();
    /// Counts a tap on an object that the tutorial asked for, after the game has reacted to it.
    static void CountObeyedTap() { ++Instance()._obeyedTaps; }

private:
    static Routine FocusLater();

    Objects _clickableObjects;
    std::function<void()> _callBack;
    Ref<Collider> _colliderForFocus;
    RoutineHandle _autoFocus;
    bool _isNeedRealClick = false, _isFocusing = false;
    int _obeyedTaps = 0;
};
