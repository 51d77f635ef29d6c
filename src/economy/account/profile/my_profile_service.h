#pragma once
#include <string>

#include "economy/account/profile/player_profile.h"
#include "engine/core/ref.h"

class EventData;
class UserSaveData;

/// Keeps the player's own profile: counts what the player does, and takes the player's edits.
class MyProfileService : public Watched {
public:
    // The avatar, frame and banner that every player begins with, by sid.
    static constexpr int DefaultAvatar = 5407, DefaultFrame = 5396, DefaultBanner = 5395;

    explicit MyProfileService(UserSaveData& save) : _save(save) {}

    const PlayerProfile& Data() const;
    const std::string& Name() const { return Data().Common.Name; }
    void SetName(const std::string& name);
    /// Names the player after their id on the server: "Player 1234".
    void ApplyDefaultName();
    bool HasOwnName() const;
    bool HasOwnAvatar() const { return Data().View.AvatarId != DefaultAvatar; }
    /// Takes over the player's edits, which are made on a copy of `Data`.
    void ApplyChanges(const PlayerProfile& editedProfile);

    int TimeInGame() const { return Data().Statistics.TimeInGame; }
    int QuestCompleted() const { return Data().Statistics.QuestCompleted; }
    /// Stores how many workers live in the city, including those at work.
    void SetWorkers(int count);
    /// Seconds played since the game was started.
    int SessionDuration = 0;

    /// Completes a loaded profile with a name and an avatar where they are missing.
    void Initialize();
    /// Begins to count the time in the game and what the player does.
    void Subscribe();
    void Unsubscribe();

private:
    /// The profile to write into; it is stored at the end of the frame.
    PlayerProfile& Change();
    void HandleEvent(const EventData& event);
    void CountMaterial(int sid, int amount);
    void UpdateTimeInGame();

    UserSaveData& _save;
};
