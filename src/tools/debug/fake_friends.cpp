/*
 * Makes up player profiles from one counter, `_lastId`, and passes them to the profile service as
 * friends, friend requests or Facebook friends. The adding actions go through `AddPlayers`, which
 * registers each profile before its id gets into a list. `InitializeEmptyFriends` raises the
 * counter to the ids found in a save, so that later players get new ones, and
 * `RemoveAllEmptyFriends` runs it down again.
 */
#include "tools/debug/fake_friends.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/console/console_options.h"
#include "engine/core/random.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/custom_profile_data_model.h"
#include "social/social_data_manager.h"

namespace {

/// Chooses a random avatar, banner or frame for a made-up player's profile, but never the last of several.
int AnyOf(const std::vector<CustomProfileDataItem>& items) {
    if (items.empty()) throw std::runtime_error("there are no looks for profiles");
    return items[std::size_t(Random::Get().Int(0, int(items.size()) - 1))].Sid;
}

}  // namespace

PlayerProfile FakeFriends::GetNew() {
    ++_lastId;
    // The mayor's id is skipped, or a made-up player would be registered in the mayor's place.
    if (std::to_string(_lastId) == SocialDataManager::MayorId) ++_lastId;
    return GetProfile(_lastId);
}

PlayerProfile FakeFriends::GetProfile(int id) {
    _lastId = std::max(_lastId, id);
    const CustomProfileData* looks = PointerHelper::LoadData<CustomProfileDataModel>({});
    if (!looks) throw std::runtime_error("the design data has no looks for profiles");
    PlayerProfile profile;
    // All that tells players apart comes from the one number: at 15 the id is "15", the Facebook
    // id "15Fb", the name "Empty Player 15" and the level 15.
    profile.Id = profile.Common.DeviceId = std::to_string(_lastId);
    profile.Common.FacebookId = profile.Id + "Fb";
    profile.Common.Name = "Empty Player " + profile.Id;
    profile.Common.Level = _lastId;
    profile.View = {AnyOf(looks->avatars), AnyOf(looks->banners), AnyOf(looks->frames)};
    return profile;
}

void FakeFriends::InitializeEmptyFriends(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) {
        int number = 0;
        const char* end = id.data() + id.size();
        const auto read = std::from_chars(id.data(), end, number);
        // Both results are needed: "12ab" stops before the end without an error, while a number
        // too large for an `int` is read to its end and reported only in `ec`.
        if (id == SocialDataManager::MayorId || read.ptr != end || read.ec != std::errc()) continue;
        SocialDataManager::PlayerProfiles().RegisterUploadedProfile(id, GetProfile(number));
    }
}

// ---- the actions

std::vector<PlayerProfile> FakeFriends::AddPlayers() {
    std::vector<PlayerProfile> players;
    for (int left = _playersToAddCount; left > 0; --left) {
        players.push_back(GetNew());
        SocialDataManager::PlayerProfiles().RegisterUploadedProfile(players.back().Id, players.back());
    }
    return players;
}

std::vector<std::string> FakeFriends::AddIds() {
    std::vector<std::string> ids;
    for (const PlayerProfile& player : AddPlayers()) ids.push_back(player.Id);
    return ids;
}

void FakeFriends::SetEmptyFacebookFriends() {
    std::vector<FbQueryResult> friends;
    for (const PlayerProfile& player : AddPlayers()) friends.push_back({player.Common.FacebookId, player.Common.Name});
    SocialDataManager::PlayerProfiles().ReceiveFacebookFriends(std::move(friends));
}

void FakeFriends::RemoveAllEmptyFriends() {
    std::vector<std::string> ids;
    // Counts with the field itself, which also resets it: from 3 it collects 3, 2, 1 and 0, and
    // stops at -1, so the next new player starts from 0.
    for (; _lastId >= 0; --_lastId)
        if (std::string id = std::to_string(_lastId); id != SocialDataManager::MayorId) ids.push_back(std::move(id));
    SocialDataManager::PlayerProfiles().DeleteFriends(ids);
    SocialDataManager::PlayerProfiles().ReceiveFacebookFriends({});
}

void FakeFriends::AddTo(ConsoleOptions& options) {
    options.In("Social");
    options.Add("PlayersToAddCount", _playersToAddCount);
    options.AddAction("AddEmptyRandomFriends", [this] { SocialDataManager::PlayerProfiles().AddFriends(AddIds()); });
    options.AddAction("AddEmptyReceivedFriendRequests",
                      [this] { SocialDataManager::PlayerProfiles().AddRequests(AddIds()); });
    options.AddAction("SetEmptyFacebookFriends", [this] { SetEmptyFacebookFriends(); });
    options.AddAction("RemoveAllEmptyFriends", [this] { RemoveAllEmptyFriends(); });
}
