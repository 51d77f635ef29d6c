/*
 * Keeps friends, requests and guest records in the save, and the profiles from the server in a map
 * by player id. ProfilesOf joins a list of ids with that map and leaves out players whose profile
 * has not come. Changes to the saved friend and request lists mark the save dirty and raise an
 * event for open views. The random, searched and social network lists live in memory alone and
 * raise nothing here.
 */
#include "social/player_profiles_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "server/identity/authentification_manager.h"
#include "social/friends/social_data_user_save.h"

namespace {
bool Lists(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}
// Keeps the order of arrival; an id that is already listed stays where it is.
void ListOnce(std::vector<std::string>& ids, const std::string& id) {
    if (!Lists(ids, id)) ids.push_back(id);
}
}  // namespace

// ---- profiles

const PlayerProfile* PlayerProfilesService::GetById(const std::string& id) const {
    const auto found = _cachedPlayerProfiles.find(id);
    return found == _cachedPlayerProfiles.end() ? nullptr : &found->second;
}

const PlayerProfile* PlayerProfilesService::GetByFacebookId(const std::string& facebookId) const {
    // The map is keyed by player id, so this walks through the profiles. The check for an empty id
    // keeps it from matching a profile without a Facebook id.
    for (const auto& [id, profile] : _cachedPlayerProfiles)
        if (!facebookId.empty() && profile.Common.FacebookId == facebookId) return &profile;
    return nullptr;
}

void PlayerProfilesService::RegisterUploadedProfile(const std::string& id, PlayerProfile profileData) {
    profileData.Id = id;  // whatever id the profile itself names
    _cachedPlayerProfiles[id] = std::move(profileData);
}
void PlayerProfilesService::RegisterRandomPlayerId(const std::string& id) {
    ListOnce(_randomPlayerIds, id);
}
void PlayerProfilesService::RegisterSearchedPlayerId(const std::string& id) {
    ListOnce(_searchedPlayerIds, id);
}

void PlayerProfilesService::CleanUpSearchedPlayers() {
    // The list is emptied before the loop, and IsListed ignores searches, so a profile stays only
    // if another list names its player. Pointers to the erased profiles become invalid.
    for (const std::string& id : std::exchange(_searchedPlayerIds, {}))
        if (!IsListed(id)) _cachedPlayerProfiles.erase(id);
}

bool PlayerProfilesService::IsListed(const std::string& id) const {
    const PlayerProfile* profile = GetById(id);
    // The social network list knows players by Facebook id, so the last check needs the profile;
    // the others work without one.
    return IsQxFriend(id) || IsSentInviteFriend(id) || Lists(_save.ReceivedFriendsRequestIds, id) ||
           Lists(_randomPlayerIds, id) ||
           (profile && std::ranges::count(_friendsIdsByFb, profile->Common.FacebookId, &FbQueryResult::id) > 0);
}

// ---- listed players

auto PlayerProfilesService::ProfilesOf(const Ids& ids) const -> Profiles {
    // The pointers lead into the map. They survive the arrival of other profiles, because std::map
    // does not move its elements, but not the erasure of their own.
    Profiles profiles;
    for (const std::string& id : ids)
        // Leave out the player themselves: before they took over another of their own towns, that town may have been
        // proposed as a friend.
        if (const PlayerProfile* profile = GetById(id); profile && id != AuthentificationManager::ServerId())
            profiles.push_back(profile);
    return profiles;
}

auto PlayerProfilesService::PlayerProfilesByQxFriends() const -> Profiles {
    return ProfilesOf(_save.FriendsIds);
}
auto PlayerProfilesService::PlayerProfileByReceivedRequests() const -> Profiles {
    return ProfilesOf(_save.ReceivedFriendsRequestIds);
}
auto PlayerProfilesService::PlayerProfileBySentRequests() const -> Profiles {
    Ids ids;
    for (const SentFriendsRequest& request : _save.SentFriendsRequestIds) ids.push_back(request.Id);
    return ProfilesOf(ids);
}

auto PlayerProfilesService::PlayerProfilesByFbFriends() -> Profiles {
    Profiles profiles;
    for (const FbQueryResult& known : _friendsIdsByFb)
        if (const PlayerProfile* profile = GetByFacebookId(known.id)) {
            // The found profile is const, so its name is changed through the map. The lookup by Id
            // succeeds because RegisterUploadedProfile stores each profile under the id that it
            // writes into it.
            _cachedPlayerProfiles.at(profile->Id).Common.Name = known.name;
            profiles.push_back(profile);
        }
    return profiles;
}

int PlayerProfilesService::AllFriendsCount() const {
    return int(_save.FriendsIds.size() + _friendsIdsByFb.size());
}
int PlayerProfilesService::ReceivedRequestsCount() const {
    return int(_save.ReceivedFriendsRequestIds.size());
}
bool PlayerProfilesService::IsQxFriend(const std::string& id) const {
    return Lists(_save.FriendsIds, id);
}
bool PlayerProfilesService::IsSentInviteFriend(const std::string& id) const {
    return std::ranges::count(_save.SentFriendsRequestIds, id, &SentFriendsRequest::Id) > 0;
}

// ---- changes of the lists

void PlayerProfilesService::AddFriends(const Ids& ids) {
    for (const std::string& id : ids) ListOnce(_save.FriendsIds, id);
    _save.SetDirty();
    FriendsCountChange.Raise();
}

void PlayerProfilesService::AddRequests(const Ids& ids) {
    for (const std::string& id : ids) ListOnce(_save.ReceivedFriendsRequestIds, id);
    _save.SetDirty();
    ReceivedInviteCountChanged.Raise();
}

void PlayerProfilesService::DeleteFriends(const Ids& ids) {
    std::erase_if(_save.FriendsIds, [&](const std::string& id) { return Lists(ids, id); });
    // FriendsCountChange is raised once for each id whose sent request is removed here, and once
    // more at the end even if nobody was a friend, so listeners must bear repeated calls.
    for (const std::string& id : ids) {
        ForgetRequest(id);                 // a request that was declined on another phone comes this way, too
        RemovePlayerFromSentRequests(id);  // a friend who accepted and parted again meanwhile may be asked once more
    }
    _save.SetDirty();
    FriendsCountChange.Raise();
}

void PlayerProfilesService::ReceiveFriendInviteRequest(const std::string& id) {
    // For a player who is a friend already, the empty list adds nothing, but AddRequests still
    // marks the save and raises its event.
    AddRequests(IsQxFriend(id) ? Ids() : Ids{id});
}

void PlayerProfilesService::ReceiveFriendAcceptRequest(const std::string& id) {
    // When two players have asked each other for a friendship, one answer settles both requests.
    const bool hasAskedToo = std::erase(_save.ReceivedFriendsRequestIds, id) > 0;
    // AddFriends marks the save dirty, which also covers the received request erased above.
    AddFriends({id});
    RemovePlayerFromSentRequests(id);
    // Raised only now, when the friend is listed and both requests are gone, so that listeners
    // read the settled state.
    if (hasAskedToo) ReceivedInviteCountChanged.Raise();
    // The event carries the total, not the increase: 4 friends in the game and 2 on the social
    // network give 6.
    EventListener::OnDataUpdate(SimpleEventData(EventType::TotalFriendsRefresh, AllFriendsCount()));
}

void PlayerProfilesService::RemovePlayerFromSentRequests(const std::string& id) {
    const auto isTo = [&](const SentFriendsRequest& request) { return request.Id == id; };
    // Without a matching request the save is not marked and no event is raised, which lets
    // DeleteFriends call this for every id.
    if (std::erase_if(_save.SentFriendsRequestIds, isTo) == 0) return;
    _save.SetDirty();
    FriendsCountChange.Raise();  // for an open list that still shows the player as invited
}

void PlayerProfilesService::ForgetRequest(const std::string& id) {
    if (std::erase(_save.ReceivedFriendsRequestIds, id) == 0) return;
    _save.SetDirty();
    ReceivedInviteCountChanged.Raise();
}

GuestData& PlayerProfilesService::GetGuestDataById(const std::string& id) {
    const auto guest = std::ranges::find(_save.FriendGuestDatas, id, &GuestData::Id);
    if (guest != _save.FriendGuestDatas.end()) return *guest;
    _save.SetDirty();
    // Growing the list may move its records, which ends references handed out before. Only a new
    // record marks the save dirty here; later changes through the reference go unnoticed by this
    // class.
    return _save.FriendGuestDatas.emplace_back(GuestData{.Id = id});
}
