#pragma once
#include "engine/ui/controls/button.h"

/// The buttons and notes that stand on a player's card itself.
class SocialFriendItemVisibleButtons : public Component {
public:
    struct ConfigData {
        bool IsCanVisit = false, IsAlreadyVisiting = false;
        bool IsCanSendFriendRequest = false, IsInviteAlreadySent = false;
        bool IsCanAcceptFriendRequest = false, IsCanDeclineFriendRequest = false;
        bool IsCanCopyPlayerId = false;
        friend bool operator==(const ConfigData&, const ConfigData&) = default;
    };

    Ref<Button> Send, Accept, Decline;

    /// Shows the buttons and notes that `config` names, and makes the buttons usable again.
    void SetConfig(const ConfigData& config);
    /// Shows the note that a friend request was sent, in place of the button that sends it.
    void SetSendFriendRequestSuccessTextActive();

    static void Describe(Fields<SocialFriendItemVisibleButtons>& f);

private:
    Ref<Button> _visit;
    Ref<Object> _alreadyVisiting, _alreadySent, _copyId;
};
