#pragma once
#include <functional>

#include "foundation/scene/singletons.h"
#include "gamedata/world_name.h"

class CameraControlBase;
class TransitionMap;
enum class TutorialMapState;
enum class TutorialPortState;

/// What the map of all worlds is opened for: to travel, to send goods, or only to look.
enum class TransitionMapMode { BaseMode, DeliveryMode, FriendsVisitMode };

/// Opens and closes the map of all worlds, which takes the city's place on the screen. Each mode opens its window, with
/// which the map closes too. While the map is closed, all calls but `ActivateMap` do nothing.
class TransitionMapController : public HiddenSingleton<TransitionMapController> {
public:
    /// Opens the map of all worlds; for travelling, with `selectedWorld` chosen at once, unless it is `Undefined`.
    static void ActivateMap(WorldName selectedWorld, TransitionMapMode mode);
    static void DisableMap();
    /// Closes the map of all worlds with its window, before a load that was not begun from the map.
    static void CloseMap();
    static bool IsEnable() { return Map(); }
    static CameraControlBase* CameraControl();
    /// Lets the player pan and zoom the travel map again, after a window over it has held it still.
    static void ReleaseCamera();

    /// Draws the paths of all deliveries under way, in place of those drawn before.
    static void InitDelivaryPath();
    static void DeselectCurrentTile();
    static void SetTutorialState(TutorialMapState state, const std::function<void()>& nextStep = {});
    static void SetTutorialState(TutorialPortState state, const std::function<void()>& nextStep = {});

private:
    static TransitionMap* Map();
    Ref<TransitionMap> _transitionMap;
};
