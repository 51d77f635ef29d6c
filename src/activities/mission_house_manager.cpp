#include "activities/mission_house_manager.h"

#include "start/entry_point.h"

Routine MissionHouseManager::Load(GameState state) {
    Initialize(this);
    Unload(state);
    if (state == GameState::LoadFriendWorld) co_return;
    _scouts.SetDependency(SaveContainer);
    EntryPoint::OnWorldLoaded().Subscribe(this, [this] { _scouts.Initialize(); });
}

void MissionHouseManager::Unload(GameState) {
    EntryPoint::OnWorldLoaded().Unsubscribe(this);
    _scouts.CleanUp();
}
