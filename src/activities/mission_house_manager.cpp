/*
 * Hands the save to the scouts and starts them once the world is loaded; a friend's world only
 * gets the cleanup of earlier state.
 */
#include "activities/mission_house_manager.h"

#include "foundation/lifecycle/play_state.h"

Routine MissionHouseManager::Load(GameState state) {
    Initialize(this);
    Unload(state);
    if (state == GameState::LoadFriendWorld) co_return;
    _scouts.SetDependency(SaveContainer);
    PlayState::OnWorldLoaded().Subscribe(this, [this] { _scouts.Initialize(); });
}

void MissionHouseManager::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(this);
    _scouts.CleanUp();
}
