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
/// visit. Without an answer the no-internet notice opens. Searches and visits go on when whoever waits is stopped.
class FriendListRequestService : public Watched {
public:
    using Ids = std::vector<std::string>;

    FriendListRequestService(SocialDataUserSave& save, PlayerProfilesService& profiles, VisitFriendService& visit)
        : _save(save), _profiles(profiles), _friendService(visit) {}

    /// The missing profiles, then the random players.
    Routine Initialize();
    /// Of friends and of everybody with an open request.
    Routine UpdateMissingProfiles();
    /// Strangers to propose as friends.
    Routine UpdateRandomPlayersRoutine();
    /// By id or part of a name: `PlayerProfilesService` then lists who was found. Answers whether the server has said
    /// so; otherwise it means nothing that nobody was. Publishes `SocialFriendsSearchItemByServerSubmit` at its end,
    /// whatever that is; while one runs, a second does nothing at all.
    Task<bool> SearchPlayersRoutine(std::string key);
    bool IsSearching() const { return _search.IsRunning(); }

    /// For developers: gives made-up players, whose ids the save still lists, their profiles again.
    void InitializeEmptyFriends() const;

    /// Those that are not known yet.
    Routine UpdateCachedPlayerProfilesRoutine(Ids ids);
    /// The same without waiting.
    void UpdateCachedPlayerProfiles(Ids ids);
    Routine UpdateCachedFacebookPlayerProfilesRoutine(std::vector<FbQueryResult> queryResults);

    /// Fetches the friend's city and loads it, or says why not. Taps are blocked meanwhile. Only from the first world.
    Routine GoToFriend(std::string profileId);
    /// The same without waiting. From another world a dialog refuses it.
    void StartVisit(const std::string& profileId);

private:
    struct Query;
    enum class Found { Known, Random, Searched };

    /// Friends and everybody with an open request, each once.
    Ids ListedIds() const;
    /// Both answer whether the server has told who is there.
    Task<bool> AskForProfiles(Query query, Found found);
    bool StoreProfiles(const std::string& answer, Found found, const Ids& asked);
    Routine Search(std::string key, std::shared_ptr<bool> isAnswered);
    Routine Visit(std::string profileId);
    /// None when there is no such player, or no answer.
    Task<SaveTexts> LoadFriendAllSave(std::string profileId);

    SocialDataUserSave& _save;
    PlayerProfilesService& _profiles;
    VisitFriendService& _friendService;
    RoutineHandle _search, _visit;
};
