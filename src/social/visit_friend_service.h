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

/// Manages the player's visits to friends' worlds: `SocialDataManager::VisitFriend()`. A guest's help is rationed by
/// friend and by day, and a week's help earns a series of rewards.
class VisitFriendService : public Watched {
public:
    static constexpr int EveryDayGuestActionCount = 5;  // actions for each friend
    static constexpr int MaxGuestActionsPerDay = 60;    // actions for all friends together
    static constexpr int GuestActionDayRefresh = 7;     // days in a week; the next day begins a new one

    VisitFriendService(SocialDataUserSave& save, PlayerProfilesService& profiles)
        : _save(save), _profilesService(profiles) {}

    // ---- the visit
    static bool IsVisitingFriend() { return PlayState::IsVisitingFriend(); }
    /// The id of the friend whose world the player is visiting; empty at home.
    static const std::string& PlayerId() { return PlayState::Get().Host; }
    /// Begins a visit with the friend's records. On the day's first visit to that friend, the player gets the actions
    /// to help there.
    void SetPlayerId(const std::string& id, SaveTexts friendSave = {});
    void ResetActiveFriend() { PlayState::Get().Host.clear(); }
    /// The visited friend's profile, or an unnamed new player's if it had not arrived when the visit began.
    ::PlayerProfile PlayerProfile() const { return _playerProfile.value_or(Stranger()); }
    /// Notes that the player is on the way to a friend, who becomes the host only when the friend's records have
    /// arrived.
    void SetOut(const std::string& id);
    ::PlayerProfile NextHost() const { return _nextHost.value_or(Stranger()); }
    /// The records of the friend's world, until it is loaded.
    const SaveTexts& FriendSave() const { return _friendSave; }

    void OnWorldLoadedWhenVisitPlayer();
    /// Takes the player back to their first world. They stay a guest when that journey cannot begin.
    static Routine ReturnHome();

    // ---- help
    Event<> OnSpentGuestAction;  // also raised when a new day has brought new actions
    const GuestData& Guest() const;
    bool IsAvailableGuestAction() const;
    bool IsMaxGuestActionsPerDayReached() const;
    bool IsPreviouslyClicked(int idOfClickedBuilding) const;
    /// Lowers the guest's remaining actions to `most`, the number of buildings that need help in this town.
    void LimitGuestActions(int most);
    /// Helps at a building. False when the guest has no actions left.
    bool TrySpent(int idOfClickedUnit);
    /// Called when a new day has begun: a guest can help again where they are, as the countdown promises.
    void OnNewDay();
    /// Called when the player is home again after a visit. Renews their help for friends for each day that began during
    /// the visit, if an earlier version of the game has only counted these days in the save.
    void OnHome();
    void ReloadGuestActions();

    // ---- the week's rewards, which are taken in order
    static const std::vector<GuestRewardDataItem>& GuestRewards();
    int SpentGuestActionPerWeek() const;
    /// How many of the week's rewards for helping friends the player has taken.
    int FriendGuestRewardGiftCounter() const;
    bool CanGetReward() const;
    /// Pays the next of the week's rewards for helping friends. False when it has not been earned.
    bool UpdateFriendGuestActionCounter();

private:
    static ::PlayerProfile Stranger();
    /// Gives the player the actions to help the friend whom they visit, once a day.
    void AssignGuestActions();

    SocialDataUserSave& _save;
    PlayerProfilesService& _profilesService;
    std::optional<::PlayerProfile> _playerProfile, _nextHost;
    SaveTexts _friendSave;
};
