#include "social/social_data_manager.h"

#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_manager.h"

Routine SocialDataManager::InitializeFromSave() {
    SocialDataManager* self = Instance();  // a manager outlasts all routines of a load
    if (!self || std::exchange(self->_isInitializedFromSave, true)) co_return;
    UnixTime::OnCrossingThroughMidnight().Subscribe(self, [self] { self->_visitFriend.OnNewDay(); });
    self->_mayor.Initialize();
    if (!TutorialManager::IsTutorialActive()) co_await self->_syncMessages.Sync();
    self->_sentRequestAutoCancel.Initialize();
    co_await self->_friendListRequest.Initialize();
}

Routine SocialDataManager::Load(GameState state) {
    Initialize(this);
    // Only a load of the player's own world ends a visit: until then the friend's city is on the screen.
    const bool isVisit = state == GameState::LoadFriendWorld;
    if (!isVisit) _visitFriend.ResetActiveFriend();
    EntryPoint::OnWorldLoaded().Subscribe(
        this, [this, isVisit] { isVisit ? _visitFriend.OnWorldLoadedWhenVisitPlayer() : _visitFriend.OnHome(); });
    co_return;
}

void SocialDataManager::Unload(GameState) {
    EntryPoint::OnWorldLoaded().Unsubscribe(this);
}
