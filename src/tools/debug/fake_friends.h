#pragma once
#include <string>
#include <vector>

#include "engine/core/current.h"

class ConsoleOptions;
class PlayerProfilesService;
struct PlayerProfile;

/// Made-up players for the windows of friends, with ids counted upwards and a look by chance. The server has never
/// heard of them; its own players have far larger ids.
class FakeFriends : public Current<FakeFriends> {
public:
    void AddTo(ConsoleOptions& options);

    PlayerProfile GetNew();
    /// An id below the highest one so far gives that one's profile.
    PlayerProfile GetProfile(int id);
    /// Makes profiles for ids that a save already lists.
    void InitializeEmptyFriends(const std::vector<std::string>& ids);

private:
    /// Known to the profile service, in no list yet.
    std::vector<PlayerProfile> AddPlayers();
    std::vector<std::string> AddIds();
    void SetEmptyFacebookFriends();
    void RemoveAllEmptyFriends();

    int _playersToAddCount = 10;
    int _lastId = 0;  // the highest so far
};
