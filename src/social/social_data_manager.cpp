#include "social/social_data_manager.h"

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"

namespace {

/// Tells quests how many friends the player has. Most friend requests are accepted while their sender is away, who
/// hears of it during the start, when no quest listens yet.
void TellQuestsOfNewFriends() {
    const int count = SocialDataManager::PlayerProfiles().AllFriendsCount();
    EventListener::OnDataUpdate(SimpleEventData(EventType::TotalFriendsRefresh, count));
}

}  // namespace

Routine SocialDataManager::InitializeFromSave() {
    SocialDataManager* self = Instance();  // a manager outlasts all routines of a load
    if (!self || std::exchange(self->_isInitializedFromSave, true)) co_return;
    UnixTime::OnCrossingThroughMidnight().Subscribe(self, [self] { self->_visitFriend.OnNewDay(); });
    if (self->SaveContainer.FriendsIds.empty()) self->SaveContainer.HasSharedLink = false;  // the player is new
    self->_mayor.Initialize();
    const int friends = PlayerProfiles().AllFriendsCount();
    if (!TutorialManager::IsTutorialActive()) co_await self->_syncMessages.Sync();
    if (PlayerProfiles().AllFriendsCount() > friends) PlayState::WhenWorldLoaded(TellQuestsOfNewFriends);
    self->_sentRequestAutoCancel.Initialize();
    co_await self->_friendListRequest.Initialize();
}

/// Fetches the friends of an account that was taken over: its save only brings their ids.
Routine SocialDataManager::MeetFriendsOfNewSave() {
    SocialDataManager* self = Instance();
    self->_mayor.Befriend();
    self->_sentRequestAutoCancel.Initialize();
    co_await self->_friendListRequest.UpdateMissingProfiles();
    PlayerProfiles().FriendsCountChange.Raise();  // for a list of friends that is open already
}

Routine SocialDataManager::Load(GameState state) {
    Initialize(this);
    // Only a load of the player's own world ends a visit: until then they see the friend's city.
    const bool isVisit = state == GameState::LoadFriendWorld;
    if (!isVisit) _visitFriend.ResetActiveFriend();
    PlayState::OnWorldLoaded().Subscribe(
        this, [this, isVisit] { isVisit ? _visitFriend.OnWorldLoadedWhenVisitPlayer() : _visitFriend.OnHome(); });
    if (state == GameState::ReloadWithNewSave && _isInitializedFromSave)
        PlayState::OnWorldLoaded().Subscribe(this, [] { SceneNavigator::StartCoroutine(MeetFriendsOfNewSave()); });
    co_return;
}

void SocialDataManager::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(this);
}
