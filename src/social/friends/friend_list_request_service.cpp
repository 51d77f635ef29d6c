/*
 * Asks the game server for players' profiles and towns, and hands the results to the profile store
 * and the friend service. Profile lookups fill a Query, pass through AskForProfiles and end in
 * StoreProfiles, where Found decides which list the ids join. A visit announces the load, fetches
 * the town, and only then makes the player a guest and starts loading. While a search or visit is
 * running, a second one is turned away.
 */
#include "social/friends/friend_list_request_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/world_name.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"
#include "social/friends/social_request.h"
#include "social/social_data_manager.h"
#include "start/entry_point.h"
#include "tools/debug/fake_friends.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/social/social_window.h"
#include "units/save/units_manager_save_service.h"
#include "world/world_manager.h"

/// Which players to find. Without ids and a name, the server proposes players.
struct FriendListRequestService::Query {
    Ids ServerId = {}, FbProfileId = {};
    std::optional<std::string> Name = {};
    int MinLevel = 0, MaxUserCountToReceive = 1;

    /// The request for one record of each player: `group` is "UserData" or "WorldData".
    WWWPostData For(const char* group, const std::string& key) const {
        Json body{{"Ids", {{"ServerId", ServerId}, {"FbProfileId", FbProfileId}}}};
        // Only a search sets Name, and its presence also turns on IsRegular below.
        if (Name) body["Ids"]["Name"] = *Name;
        body["Params"] = {
            {"MinLevel", MinLevel}, {"MaxUserCountToReceive", MaxUserCountToReceive}, {"IsRegular", Name.has_value()}};
        body[group][key] = 1;
        // By default dump throws on invalid UTF-8, which a search text could contain. With
        // replace, it writes a replacement character instead.
        return SocialRequest("friend", "list", body.dump(-1, ' ', false, Json::error_handler_t::replace));
    }
};

namespace {

/// Collects all records of a player from the server's answer, which sorts them into groups. Empty when the answer holds
/// no player.
SaveTexts UnpackFriendSave(const std::string& answer) {
    // Parse the friend's save without `Json`, which keeps the order of the keys, and so is slow with a city's thousands
    // of keys.
    const auto players = nlohmann::json::parse(answer, nullptr, false, true);
    SaveTexts save;
    // A failed parse gives a discarded value, which is no object, so it ends here too. The answer
    // [] means that no player was found, and is not logged as an error.
    if (!players.is_object() || players.empty() || !players.front().is_object()) {
        if (answer != "[]") Log::Error("the friend's save cannot be read");
        return save;
    }
    // Only the first player is read, and the groups are merged into one flat save: UserData with
    // key a and WorldData with key b give a save with a and b. If a key comes twice, the first
    // record stays and the repeat is logged.
    for (const nlohmann::json& group : players.front()) {
        if (!group.is_object()) continue;
        for (const auto& [key, record] : group.items())
            if (save.Contains(key))
                Log::Error("OnAllSaveRequest error parse");
            else
                save[key] = {record.dump()};
    }
    return save;
}

}  // namespace

// ---- profiles

Routine FriendListRequestService::Initialize() {
    co_await UpdateMissingProfiles();
    co_await UpdateRandomPlayersRoutine();
}

// Friends come first, then received and sent requests, without repeating an id: friends 1 and 2
// with requests from 2 and 3 give 1, 2, 3.
FriendListRequestService::Ids FriendListRequestService::ListedIds() const {
    Ids ids = _save.FriendsIds;
    const auto add = [&](const std::string& id) {
        if (std::ranges::count(ids, id) == 0) ids.push_back(id);
    };
    for (const std::string& id : _save.ReceivedFriendsRequestIds) add(id);
    for (const SentFriendsRequest& request : _save.SentFriendsRequestIds) add(request.Id);
    return ids;
}

Routine FriendListRequestService::UpdateMissingProfiles() {
    return UpdateCachedPlayerProfilesRoutine(ListedIds());
}

void FriendListRequestService::InitializeEmptyFriends() const {
    if (FakeFriends::Exists()) FakeFriends::Get().InitializeEmptyFriends(ListedIds());
}

Routine FriendListRequestService::UpdateRandomPlayersRoutine() {
    Query query{.MinLevel = 7, .MaxUserCountToReceive = 10};
    co_await AskForProfiles(std::move(query), Found::Random);
}

Routine FriendListRequestService::UpdateCachedPlayerProfilesRoutine(Ids ids) {
    // Players whose profile is already stored are not asked for again. When none are left, the
    // routine must stop, because a query without ids would make the server propose players.
    std::erase_if(ids, [this](const std::string& id) { return _profiles.GetById(id); });
    if (ids.empty()) co_return;
    Query query;
    // The count has to be taken before ids is moved into the query, as its size cannot be relied
    // on afterwards.
    query.MaxUserCountToReceive = int(ids.size());
    query.ServerId = std::move(ids);
    co_await AskForProfiles(std::move(query), Found::Known);
}

void FriendListRequestService::UpdateCachedPlayerProfiles(Ids ids) {
    SceneNavigator::StartCoroutine(UpdateCachedPlayerProfilesRoutine(std::move(ids)));
}

Routine FriendListRequestService::UpdateCachedFacebookPlayerProfilesRoutine(std::vector<FbQueryResult> queryResults) {
    Query query;
    for (const FbQueryResult& known : queryResults)
        if (!_profiles.GetByFacebookId(known.id)) query.FbProfileId.push_back(known.id);
    // Counts only the users still to be fetched: of three users with one already stored, two are
    // asked for.
    query.MaxUserCountToReceive = int(query.FbProfileId.size());
    if (!query.FbProfileId.empty()) co_await AskForProfiles(std::move(query), Found::Known);
}

Task<bool> FriendListRequestService::SearchPlayersRoutine(std::string key) {
    if (IsSearching()) co_return false;
    // The search runs as a coroutine of its own, so both share the flag. If the search ends
    // without setting it, the caller gets false.
    const auto isAnswered = std::make_shared<bool>(false);
    _search = SceneNavigator::StartCoroutine(Search(std::move(key), isAnswered));
    co_await _search;
    co_return *isAnswered;
}

Routine FriendListRequestService::Search(std::string key, std::shared_ptr<bool> isAnswered) {
    // The same text is tried both as a server id and as a name.
    Query query{.ServerId = {key}, .Name = key, .MaxUserCountToReceive = 50};
    const bool hasAnswer = co_await AskForProfiles(std::move(query), Found::Searched);
    // The server does not know the mayor, a character of the game, so add him to the players found when his name fits
    // the search.
    const PlayerProfile* mayor = hasAnswer ? _profiles.GetById(SocialDataManager::MayorId) : nullptr;
    // Case is ignored and a part of the name is enough: BER would fit Robert.
    if (mayor && ToLower(mayor->Common.Name).find(ToLower(key)) != std::string::npos)
        _profiles.RegisterSearchedPlayerId(mayor->Id);
    *isAnswered = hasAnswer;
    _search = {};  // whoever hears of the search's end may search again
    EventListener::OnDataUpdate(EventData(EventType::SocialFriendsSearchItemByServerSubmit));
}

Task<bool> FriendListRequestService::AskForProfiles(Query query, Found found) {
    WWWPostData request = query.For("UserData", "UserManager_User.Profile");
    bool isAnswered = false;
    // The handler writes to locals of this coroutine, so the request has to be awaited here while
    // they exist. If the handler does not run, the result stays false.
    request.OnComplete = [&](const JsonText& data) { isAnswered = StoreProfiles(data.Text, found, query.ServerId); };
    co_await WebRequestService::SendWebRequest(std::move(request));
    co_return isAnswered;
}

bool FriendListRequestService::StoreProfiles(const std::string& answer, Found found, const Ids& asked) {
    static const Json::json_pointer place("/UserData/UserManager_User/Profile");
    // The answer [] becomes an empty object, so finding nobody still counts as an answer and
    // returns true.
    const Json players = answer == "[]" ? Json::object() : Json::parse(answer, nullptr, false);
    if (!players.is_object()) {
        Log::Error("the list of players cannot be read");
        return false;
    }
    // If 7 and 9 were asked for by id and only 9 came back, the request for 7 is forgotten. Random
    // picks and searches skip this.
    for (const std::string& id : asked)
        if (found == Found::Known && !players.contains(id)) _profiles.ForgetRequest(id);
    for (const auto& [id, entry] : players.items()) {
        const bool isOther = id != SocialDataManager::MayorId && id != AuthentificationManager::ServerId();
        if (!isOther || !entry.contains(place) || entry[place].is_null()) continue;
        PlayerProfile profile;
        try {
            FromJson(entry[place], profile);
        } catch (const JsonError& e) {
            // One unreadable profile costs only that player; the loop goes on with the others.
            Log::Error("a player's profile cannot be read: {}", e.what());
            continue;
        }
        // The id joins a list only after its profile has been read, so an unreadable entry leaves
        // no id there.
        if (found == Found::Random) _profiles.RegisterRandomPlayerId(id);
        if (found == Found::Searched) _profiles.RegisterSearchedPlayerId(id);
        _profiles.RegisterUploadedProfile(id, std::move(profile));
    }
    return true;
}

// ---- visits

void FriendListRequestService::StartVisit(const std::string& profileId) {
    if (WorldManager::CurrentWorldName() == WorldName::Brannock)
        SceneNavigator::StartCoroutine(GoToFriend(profileId));
    else
        WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1607689682"), {});
}

Routine FriendListRequestService::GoToFriend(std::string profileId) {
    // The visit under way wins: a second call returns at once and its profileId is dropped.
    if (_visit.IsRunning()) co_return;
    _visit = SceneNavigator::StartCoroutine(Visit(std::move(profileId)));
    co_await _visit;
}

/// Visits a friend. The player becomes this friend's guest only when the city has arrived: if that fails, a player who
/// is visiting somebody else stays there.
Routine FriendListRequestService::Visit(std::string profileId) {
    // Has to be made before the first wait, since it is tested after the download to notice a
    // change of city in between.
    const SameCity city;
    // Names the destination early. Until SetPlayerId runs, PlayerId still gives the previous host,
    // and both failing branches use it to set the destination back.
    _friendService.SetOut(profileId);
    co_await EntryPoint::AnnounceLoad(GameState::LoadFriendWorld, WorldName::Brannock);
    SaveTexts save = co_await LoadFriendAllSave(profileId);
    if (!city) {  // a sign-in has brought another city meanwhile
        _friendService.SetOut(_friendService.PlayerId());
    } else if (save.IsEmpty()) {
        _friendService.SetOut(_friendService.PlayerId());
        EntryPoint::CallOffLoad();
        TellRefusal("flash:1593704861");
    } else {
        co_await Until(PlayState::IsWorldLoaded);  // another save may be loading by now
        // Must come before LoadFromFriendSave, which is passed neither the id nor the save.
        _friendService.SetPlayerId(profileId, std::move(save));
        if (WindowManager::IsWindowOpen<SocialWindow>()) WindowManager::Get<SocialWindow>()->CleanUp();
        co_await EntryPoint::LoadFromFriendSave();
    }
}

Task<SaveTexts> FriendListRequestService::LoadFriendAllSave(std::string profileId) {
    // The mayor's town comes from the game's own data, so this path sends no request.
    if (profileId == SocialDataManager::MayorId) {
        const MayorData& mayor = PointerHelper::LoadModel<OfflineDataModel>()->GetItem()->Mayor;
        co_return UnpackFriendSave(mayor.SaveData);
    }
    // The id is sent as both kinds, so the server can match it as either.
    const Query query{.ServerId = {profileId}, .FbProfileId = {profileId}};
    WWWPostData request = query.For("WorldData", UnitsManagerSaveService::SaveCollectionKey());
    // Stays empty when the request fails or the answer holds no player; Visit takes an empty save
    // as a failure.
    SaveTexts save;
    request.OnComplete = [&save](const JsonText& data) { save = UnpackFriendSave(data.Text); };
    request.OnException = [](std::exception_ptr) { TellRefusal("flash:1585910789"); };
    co_await WebRequestService::SendWebRequest(std::move(request));
    co_return save;
}
