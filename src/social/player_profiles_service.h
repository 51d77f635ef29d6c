#pragma once
#include <map>
#include <string>
#include <vector>

#include "economy/account/profile/player_profile.h"
#include "engine/core/event.h"
#include "social/accounts/fb_query_result.h"

class SocialDataUserSave;
struct GuestData;

/// Knows the other players who matter to this one: the lists of the save, and the profiles that the server has sent
/// since the start. A search drops profiles, so whoever shows one keeps a copy or its id.
class PlayerProfilesService {
public:
    using Ids = std::vector<std::string>;
    using Profiles = std::vector<const PlayerProfile*>;

    explicit PlayerProfilesService(SocialDataUserSave& save) : _save(save) {}

    Event<> FriendsCountChange, ReceivedInviteCountChanged;

    // ---- profiles
    /// The profile of a player, null when the server has not sent it.
    const PlayerProfile* GetById(const std::string& id) const;
    const PlayerProfile* GetByFacebookId(const std::string& facebookId) const;
    void RegisterUploadedProfile(const std::string& id, PlayerProfile profileData);
    void RegisterRandomPlayerId(const std::string& id);
    void RegisterSearchedPlayerId(const std::string& id);
    /// Forgets the last search, with the profiles of those who are on no other list.
    void CleanUpSearchedPlayers();
    void ReceiveFacebookFriends(std::vector<FbQueryResult> queryResults) { _friendsIdsByFb = std::move(queryResults); }

    // ---- listed players, in order, without those whose profile has not come
    Profiles PlayerProfilesByQxFriends() const;
    Profiles PlayerProfileByReceivedRequests() const;
    Profiles PlayerProfileBySentRequests() const;
    Profiles PlayerProfileByRandom() const { return ProfilesOf(_randomPlayerIds); }
    Profiles PlayerProfileBySearch() const { return ProfilesOf(_searchedPlayerIds); }
    /// Returns the friends from the social network, and changes their names in the game to those on the network.
    Profiles PlayerProfilesByFbFriends();

    /// The number of friends, including the mayor. A friend both in the game and on the social network counts twice.
    int AllFriendsCount() const;
    int ReceivedRequestsCount() const;
    bool IsQxFriend(const std::string& id) const;
    bool IsSentInviteFriend(const std::string& id) const;

    // ---- changes of the lists
    void AddFriends(const Ids& ids);
    void AddRequests(const Ids& ids);
    void DeleteFriend(const std::string& id) { DeleteFriends({id}); }
    void DeleteFriends(const Ids& ids);
    /// Records what another player has done: asked for a friendship, accepted it, or declined it.
    void ReceiveFriendInviteRequest(const std::string& id);
    void ReceiveFriendAcceptRequest(const std::string& id);
    void ReceiveFriendDeclineRequest(const std::string& id) { RemovePlayerFromSentRequests(id); }
    void RemovePlayerFromSentRequests(const std::string& id);
    /// Drops the friend request of a player, who may be unknown to the server: invite links may name anybody.
    void ForgetRequest(const std::string& id);
    /// How the player has helped this friend today. A missing record is made. The reference is valid until the next
    /// record is made.
    GuestData& GetGuestDataById(const std::string& id);

private:
    Profiles ProfilesOf(const Ids& ids) const;
    /// Whether a player is on any list but that of the last search.
    bool IsListed(const std::string& id) const;

    SocialDataUserSave& _save;
    std::map<std::string, PlayerProfile> _cachedPlayerProfiles;
    Ids _randomPlayerIds, _searchedPlayerIds;
    std::vector<FbQueryResult> _friendsIdsByFb;
};
