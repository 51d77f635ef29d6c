#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "save/save_object.h"

class PlayerProfilesService;
class SocialDataUserSave;
class VisitFriendService;
struct FbQueryResult;

/// Asks the game server about other players: their profiles go to `PlayerProfilesService`, and a friend's city begins a
/// visit. Without an answer the no-internet notice opens. Searches and visits go on even if the routine that waits for
/// them is stopped.
class FriendListRequestService : public Watched {
public:
    using Ids = std::vector<std::string>;

    FriendListRequestService(SocialDataUserSave& save, PlayerProfilesService& profiles, VisitFriendService& visit)
        : _save(save), _profiles(profiles), _friendService(visit) {}

    /// Fetches the missing profiles of friends, then strangers to propose as friends.
    Routine Initialize();
    /// Fetches the missing profiles of friends and of everybody with an open request.
    Routine UpdateMissingProfiles();
    /// Fetches strangers to propose as friends.
    Routine UpdateRandomPlayersRoutine();
    /// Searches players by id or part of a name, for `PlayerProfilesService` to list. Returns whether the server has
    /// replied; if not, an empty list means nothing. Publishes `SocialFriendsSearchItemByServerSubmit` when it ends,
    /// whatever the result. While one search runs, a second does nothing at all.
    Task<bool> SearchPlayersRoutine(std::string key);
    bool IsSearching() const { return _search.IsRunning(); }

    /// For developers: gives made-up players, whose ids the save still lists, their profiles again.
    void InitializeEmptyFriends() const;

    /// Fetches the profiles that are not known yet.
    Routine UpdateCachedPlayerProfilesRoutine(Ids ids);
    void UpdateCachedPlayerProfiles(Ids ids);
    Routine UpdateCachedFacebookPlayerProfilesRoutine(std::vector<FbQueryResult> queryResults);

    /// Fetches the friend's city and loads it, or says why not. Taps are blocked meanwhile. Only for players who are in
    /// their first world.
    Routine GoToFriend(std::string profileId);
    /// Begins a visit without waiting for the friend's city. Outside the player's first world, a dialog refuses it.
    void StartVisit(const std::string& profileId);

private:
    struct Query;
    enum class Found { Known, Random, Searched };

    /// The ids of friends and of everybody with an open request, each once.
    Ids ListedIds() const;
    /// Asks the server for players and stores their profiles. True when the server has sent a readable list.
    Task<bool> AskForProfiles(Query query, Found found);
    bool StoreProfiles(const std::string& answer, Found found, const Ids& asked);
    Routine Search(std::string key, std::shared_ptr<bool> isAnswered);
    Routine Visit(std::string profileId);
    /// Fetches the records of a friend's city. Empty when there is no such player, or no answer.
    Task<SaveTexts> LoadFriendAllSave(std::string profileId);

    SocialDataUserSave& _save;
    PlayerProfilesService& _profiles;
    VisitFriendService& _friendService;
    RoutineHandle _search, _visit;
};
