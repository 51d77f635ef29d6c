/*
 * Sets up the game in a fixed order: data models and component types, then the interface, the
 * start scene, and last the operations for drive and economy.
 */
#include "foundation/start_game.h"

#include "content/visual_elements_list.h"
#include "economy/economy_operations.h"
#include "engine/assets/assets.h"
#include "engine/scene/template.h"
#include "foundation/drive_operations.h"
#include "foundation/entry_point.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/game_data.h"
#include "interaction/interaction_system.h"
#include "ui/interface_start.h"

void StartGame(Application&) {
    RegisterGameDataModels(Assets::Get());
    ComponentTypes::Get().Register<EntryPoint, SceneNavigator, InteractionSystem, VisualElementsList>();
    StartInterface();
    // Made after the registrations above, so that the types are known when the scene is created.
    Templates::Get().Create("scene/start");
    AddDriveOperations();
    AddEconomyOperations();
}
