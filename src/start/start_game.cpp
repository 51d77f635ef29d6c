#include "start/start_game.h"

#include "content/visual_elements_list.h"
#include "economy/economy_operations.h"
#include "engine/assets/assets.h"
#include "engine/render/gl/texture.h"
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
/// Of the interface and the first world. Room for all of them at once: each time that the pages' array grows, it is
/// made anew and what lies in it copied, which costs more than all the rest of the start.
constexpr int UsualPages = 12;
}  // namespace

void StartGame(Application&) {
    PageArray::Get().Reserve(std::vector(UsualPages, Texture::PageSize));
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
