#pragma once
#include <functional>
#include <vector>

#include "foundation/debug/debug_options.h"
#include "foundation/scene/singletons.h"

class Collider;

/// Lets the player tap only what a tutorial's step is about in the city. The interface is deaf meanwhile.
///
///     WorldRaycastBlocker::BlockAllExcept(false, [] { NextStep(); }, {&townHall}, collider);
class WorldRaycastBlocker : public HiddenSingleton<WorldRaycastBlocker> {
public:
    using Objects = std::vector<Ref<Object>>;
    /// Seconds until the spotlight comes by itself.
    static float AutoFocus() { return DebugOptions::Current().AutoFocusInTutorial.value_or(12); }

    /// `callback` runs in the frame after the tap. The tap itself reaches the game only with `isNeedRealClick`. A miss
    /// brings the spotlight onto `colliderForFocus`.
    static void BlockAllExcept(bool isNeedRealClick, std::function<void()> callback, Objects objects,
                               Collider* colliderForFocus = nullptr);
    /// Only makes the interface deaf: without a target, taps in the city are not filtered.
    static void BlockAll() { BlockAllExcept(false, {}, {}); }
    static void Reset();
    static void FocusOnTarget();

    static bool IsActive() { return Existing() && !Existing()->_clickableObjects.empty(); }
    /// One of the allowed objects is still there to be tapped.
    static bool HasTarget();
    /// How often the player has tapped what he was asked to, ever.
    static int ObeyedTaps() { return Existing() ? Existing()->_obeyedTaps : 0; }
    static bool IsNeedRealClick() { return Existing() && Existing()->_isNeedRealClick; }

    // ---- told by the one who finds what was tapped
    /// Whether the object may be tapped; `object` is null when the tap has met nothing.
    static bool CheckClickForObject(const Object* object);
    /// One that may be was pressed: the others may be again, too.
    static void ClickOnObject();
    /// That was a tap, and the game has reacted to it.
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
