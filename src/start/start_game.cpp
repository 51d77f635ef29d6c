#include "start/start_game.h"

#include "content/visual_elements_list.h"
#include "economy/economy_operations.h"
#include "engine/assets/assets.h"
#include "engine/render/gl/page_array.h"
#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/game_data.h"
#include "interaction/interaction_start.h"
#include "save/save_operations.h"
#include "start/drive_operations.h"
#include "start/entry_point.h"
#include "ui/interface_start.h"
#include "units/unit_operations.h"
#include "units/units_creator.h"
#include "world/world_components.h"
#include "world/world_operations.h"

namespace {
/// The device's memory for pictures, 21 MB each: enough for the interface and all of the largest world.
constexpr int PictureLayers = 16;
}  // namespace

void StartGame(Application&) {
    PageArray::Get().SetLayers(PictureLayers);
    RegisterGameDataModels(Assets::Get());
    ComponentTypes::Get().Register<EntryPoint, SceneNavigator, VisualElementsList>();
    RegisterWorldComponents(ComponentTypes::Get());
    RegisterUnitComponents(ComponentTypes::Get());
    StartInterface();
    StartInteraction();
    Templates::Get().Create("scene/start");
    AddDriveOperations();
    AddEconomyOperations();
    AddWorldOperations();
    AddSaveOperations();
    AddUnitOperations();
}
