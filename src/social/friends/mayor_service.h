#pragma once
#include "economy/account/profile/player_profile.h"
#include "engine/core/ref.h"

class PlayerProfilesService;

/// Makes the mayor the player's friend. His profile and his city come with the design data.
class MayorService : public Watched {
public:
    explicit MayorService(PlayerProfilesService& profiles) : _profiles(profiles) {}

    void Initialize();
    /// Makes the mayor a friend in a save that does not know him yet.
    void Befriend();
    /// The mayor's profile, with his name in the current language.
    static PlayerProfile GetMayorProfile();

private:
    void RegisterProfile();

    PlayerProfilesService& _profiles;
};
