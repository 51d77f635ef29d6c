#pragma once
#include <string>
#include <vector>

#include "engine/core/current.h"

class ConsoleOptions;
class PlayerProfilesService;
struct PlayerProfile;

/// Makes up players for the windows of friends, with ascending ids and a random look. The server doesn't know them, and
/// its own ids are far larger.
class FakeFriends : public Current<FakeFriends> {
public:
    void AddTo(ConsoleOptions& options);

    PlayerProfile GetNew();
    /// Makes up a player's profile. Ids only go up: an id below the highest one so far becomes the highest.
    PlayerProfile GetProfile(int id);
    /// Makes profiles for the friends' ids that a save already lists.
    void InitializeEmptyFriends(const std::vector<std::string>& ids);

private:
    /// Makes players and registers them with the profile service. No list of friends contains them yet.
    std::vector<PlayerProfile> AddPlayers();
    std::vector<std::string> AddIds();
    void SetEmptyFacebookFriends();
    void RemoveAllEmptyFriends();

    int _playersToAddCount = 10;
    int _lastId = 0;  // the highest id so far
};
