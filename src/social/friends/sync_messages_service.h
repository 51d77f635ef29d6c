#pragma once
#include <functional>

#include "engine/scene/routine.h"

class FriendshipService;
class SocialDataUserSave;

/// Asks the game server for the player's waiting messages, and applies each once. The save remembers the messages in
/// the frame in which they change it, and the server hands them out again until it has that save.
class SyncMessagesService {
public:
    SyncMessagesService(SocialDataUserSave& save, FriendshipService& friendship)
        : _save(save), _friendshipService(friendship) {}

    /// Fetches and applies the messages. The request goes on even when the routine that waits for it is stopped.
    Routine Sync(std::function<void()> onComplete = {}, std::function<void()> onTimeout = {});

private:
    void Apply(const std::string& answer);

    SocialDataUserSave& _save;
    FriendshipService& _friendshipService;
};
