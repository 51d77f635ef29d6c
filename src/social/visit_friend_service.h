#pragma once
#include <optional>
#include <string>
#include <vector>

#include "economy/account/profile/player_profile.h"
#include "engine/scene/routine.h"
#include "foundation/lifecycle/play_state.h"
#include "save/save_object.h"

class PlayerProfilesService;
class SocialDataUserSave;
struct GuestData;
struct GuestRewardDataItem;

/// The player as a guest in a friend's world: `SocialDataManager::VisitFriend()`. Help there is rationed by friend and
/// by day, and a week's help climbs a ladder of rewards.
class VisitFriendService : public Watched {
public:
    static constexpr int EveryDayGuestActionCount = 5;  // for each friend
    static constexpr int MaxGuestActionsPerDay = 60;    // for all of them
    static constexpr int GuestActionDayRefresh = 7;     // the day after so many begins a new week

    VisitFriendService(SocialDataUserSave& save, PlayerProfilesService& profiles)
        : _save(save), _profilesService(profiles) {}

    // ---- the visit
    static bool IsVisitingFriend() { return PlayState::IsVisitingFriend(); }
    /// Of the friend; empty at home.
    static const std::string& PlayerId() { return PlayState::Get().Host; }
    /// A visit begins with the friend's records. The first one of a day assigns the actions for that friend.
    void SetPlayerId(const std::string& id, SaveTexts friendSave = {});
    void ResetActiveFriend() { PlayState::Get().Host.clear(); }
    /// The friend's, or a new player's when it had not come at the visit's begin.
    ::PlayerProfile PlayerProfile() const { return _playerProfile.value_or(Stranger()); }
    /// The player is on his way to that friend, who becomes his host only when his records are there.
    void SetOut(const std::string& id);
    ::PlayerProfile NextHost() const { return _nextHost.value_or(Stranger()); }
    /// The friend's records, until that world is loaded.
    const SaveTexts& FriendSave() const { return _friendSave; }

    void OnWorldLoadedWhenVisitPlayer();
    /// Back to the player's first world. He stays a guest when that journey cannot begin.
    static Routine ReturnHome();

    // ---- help
    Event<> OnSpentGuestAction;  // or a new day has brought new ones
    const GuestData& Guest() const;
    bool IsAvailableGuestAction() const;
    bool IsMaxGuestActionsPerDayReached() const;
    bool IsPreviouslyClicked(int idOfClickedBuilding) const;
    /// A small town has fewer buildings to help at than there are actions for it.
    void LimitGuestActions(int most);
    /// Helps at that building. False when no help is left.
    bool TrySpent(int idOfClickedUnit);
    /// A new day has begun. A guest can help again where he is, as his countdown promises.
    void OnNewDay();
    /// Earlier games let the days that began during a visit wait for this.
    void OnHome();
    void ReloadGuestActions();

    // ---- the week's rewards, which are taken in order
    static const std::vector<GuestRewardDataItem>& GuestRewards();
    int SpentGuestActionPerWeek() const;
    /// How many were taken.
    int FriendGuestRewardGiftCounter() const;
    bool CanGetReward() const;
    /// Pays the next one. False when it is not earned.
    bool UpdateFriendGuestActionCounter();

private:
    static ::PlayerProfile Stranger();
    /// For the host, once a day.
    void AssignGuestActions();

    SocialDataUserSave& _save;
    PlayerProfilesService& _profilesService;
    std::optional<::PlayerProfile> _playerProfile, _nextHost;
    SaveTexts _friendSave;
};
