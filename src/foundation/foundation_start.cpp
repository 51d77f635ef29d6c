/*
 * Adds `SceneNavigator` to the component types that the engine knows.
 */
#include "foundation/foundation_start.h"

#include "foundation/scene/scene_navigator.h"

void StartFoundation() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<SceneNavigator>();
}
