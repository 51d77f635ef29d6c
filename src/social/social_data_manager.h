#pragma once
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "social/dynamic_link_service.h"
#include "social/friends/friend_list_request_service.h"
#include "social/friends/friendship_service.h"
#include "social/friends/mayor_service.h"
#include "social/friends/sent_request_auto_cancel.h"
#include "social/friends/social_data_user_save.h"
#include "social/friends/sync_messages_service.h"
#include "social/player_profiles_service.h"
#include "social/visit_friend_service.h"

/// Keeps the player's friends, their requests and the visits to their worlds. Its services outlast all loads.
///
///     SocialDataManager::Friendship().InviteRequest(id, onSent, onNoInternet);
///     SocialDataManager::FriendListRequest().StartVisit(id);
class SocialDataManager final : public SingleSavableRepresentative<SocialDataManager, SocialDataUserSave>,
                                public IManager {
public:
    /// The id of the mayor, who is everybody's friend and no real player.
    static constexpr const char* MayorId = "1";

    /// The service for visits, null before this manager exists.
    static VisitFriendService* VisitFriend() { return Instance() ? &Instance()->_visitFriend : nullptr; }
    static PlayerProfilesService& PlayerProfiles() { return Instance()->_playerProfiles; }
    static FriendshipService& Friendship() { return Instance()->_friendship; }
    static SyncMessagesService& SyncMessages() { return Instance()->_syncMessages; }
    static FriendListRequestService& FriendListRequest() { return Instance()->_friendListRequest; }
    static DynamicLinkService& DynamicLink() { return Instance()->_dynamicLink; }
    static const SocialDataUserSave& Save() { return Instance()->SaveContainer; }

    /// Runs once after the start, when the server knows the player: fetches waiting messages and missing profiles.
    static Routine InitializeFromSave();

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    static Routine MeetFriendsOfNewSave();

    PlayerProfilesService _playerProfiles{SaveContainer};
    SentRequestAutoCancel _sentRequestAutoCancel{SaveContainer, _playerProfiles};
    MayorService _mayor{_playerProfiles};
    VisitFriendService _visitFriend{SaveContainer, _playerProfiles};
    FriendListRequestService _friendListRequest{SaveContainer, _playerProfiles, _visitFriend};
    FriendshipService _friendship{SaveContainer, _playerProfiles, _friendListRequest, _sentRequestAutoCancel};
    SyncMessagesService _syncMessages{SaveContainer, _friendship};
    DynamicLinkService _dynamicLink{SaveContainer};
    bool _isInitializedFromSave = false;
};
