#pragma once
#include <string>

#include "economy/account/profile/player_profile.h"
#include "engine/core/ref.h"

class EventData;
class UserSaveData;

/// The player's own profile: it counts the player's deeds and takes the player's edits.
class MyProfileService : public Watched {
public:
    // What everyone begins with, by sid.
    static constexpr int DefaultAvatar = 5407, DefaultFrame = 5396, DefaultBanner = 5395;

    explicit MyProfileService(UserSaveData& save) : _save(save) {}

    const PlayerProfile& Data() const;
    const std::string& Name() const { return Data().Common.Name; }
    void SetName(const std::string& name);
    /// "Player 1234", by the server's id.
    void ApplyDefaultName();
    /// What the player has chosen instead of the beginning.
    bool HasOwnName() const;
    bool HasOwnAvatar() const { return Data().View.AvatarId != DefaultAvatar; }
    /// Edits are made on a copy of `Data`.
    void ApplyChanges(const PlayerProfile& editedProfile);

    int TimeInGame() const { return Data().Statistics.TimeInGame; }
    int QuestCompleted() const { return Data().Statistics.QuestCompleted; }
    /// All who live in the city, also those at work.
    void SetWorkers(int count);
    /// Seconds played since the game was started.
    int SessionDuration = 0;

    /// Completes the profile of an account that was loaded.
    void Initialize();
    /// Begins to count.
    void Subscribe();
    void Unsubscribe();

private:
    /// To write into: it is stored at the end of the frame.
    PlayerProfile& Change();
    void HandleEvent(const EventData& event);
    void CountMaterial(int sid, int amount);
    void UpdateTimeInGame();

    UserSaveData& _save;
};
