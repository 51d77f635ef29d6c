#pragma once
#include <functional>

#include "engine/scene/routine.h"

class FriendshipService;

/// Asks the game server for the messages that wait for the player, and applies them.
class SyncMessagesService {
public:
    explicit SyncMessagesService(FriendshipService& friendship) : _friendshipService(friendship) {}

    /// Ends with the request. The server hands each message out once, so the request goes on and its messages count
    /// even when whoever waits here is stopped.
    Routine Sync(std::function<void()> onComplete = {}, std::function<void()> onTimeout = {});

private:
    void Apply(const std::string& answer);

    FriendshipService& _friendshipService;
};
