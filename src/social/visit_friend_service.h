#pragma once
#include <vector>

#include "engine/scene/routine.h"
#include "save/save_system.h"

/// How the player has helped one friend today.
struct GuestData {
    int AvailableGuestActionsCount = 0;
    std::vector<int> ClickedBuildingsIds;
};

/// The player's visits to friends' worlds: `SocialDataManager::VisitFriend()`. So far the only friend is the mayor.
// TODO: visits to friends: fetch a friend's save; count and keep the help by friend and day.
class VisitFriendService {
public:
    static bool IsVisitingFriend();

    /// The mayor's city comes with the game.
    void VisitMayor();
    /// Back to the player's own city.
    static Routine ReturnHome();

    bool IsAvailableGuestAction() const { return Guest.AvailableGuestActionsCount > 0; }
    bool IsPreviouslyClicked(int idOfClickedBuilding) const;
    /// Helps at that building. False when no help is left.
    bool TrySpent(int idOfClickedUnit);

    std::string PlayerId;  // of the friend; empty at home
    SaveTexts FriendSave;  // the friend's records, while that world is loaded
    GuestData Guest;
    void ResetActiveFriend() { PlayerId.clear(); }
};
