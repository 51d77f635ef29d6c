#pragma once

/// The player's visits to his friends' worlds. There are none yet.
struct VisitFriendService {
    static bool IsVisitingFriend() { return false; }
};
