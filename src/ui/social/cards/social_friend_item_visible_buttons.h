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

    /// Those that it shows can be used.
    void SetConfig(const ConfigData& config);
    /// The note that the request was sent takes the place of its button.
    void SetSendFriendRequestSuccessTextActive();

    static void Describe(Fields<SocialFriendItemVisibleButtons>& f);

private:
    Ref<Button> _visit;
    Ref<Object> _alreadyVisiting, _alreadySent, _copyId;
};
