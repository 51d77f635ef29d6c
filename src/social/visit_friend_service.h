#pragma once
#include "save/save_system.h"

/// The player's visits to friends' worlds: `SocialDataManager::VisitFriend()`. Nobody can set out yet.
// TODO: visits to friends: fetch the friend's save and set out.
class VisitFriendService {
public:
    static bool IsVisitingFriend();

    std::string PlayerId;  // of the friend; empty at home
    SaveTexts FriendSave;  // the friend's records, while that world is loaded
    void ResetActiveFriend() { PlayerId.clear(); }
};
