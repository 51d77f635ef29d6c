#include "progression/road_map_manager.h"

void RoadMapUserSave::Describe(Fields<RoadMapUserSave>& f) {
    f("RoadMapMissions", &RoadMapUserSave::RoadMapMissions);
}

Routine RoadMapManager::Load(GameState state) {
    Initialize(this);
    if (state == GameState::LoadFriendWorld) co_return;
    AddService(_service, _service.LoadDataModel(), SaveContainer.RoadMapMissions);
    InitializeServices();
}
