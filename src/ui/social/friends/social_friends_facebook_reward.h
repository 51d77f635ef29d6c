#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"

/// Offers bucks for connecting the social network, in place of an empty list of friends.
class SocialFriendsFacebookReward : public Component {
public:
    void Initialize();
    static void Describe(Fields<SocialFriendsFacebookReward>& f);

private:
    void OnConnectFacebook();
    void OnConnectFacebookSuccess();

    Ref<Image> _icon;
    Ref<Label> _value;
    Ref<Button> _button;
    Event<> _connectFacebookSuccess;  // raised when the bucks have landed
};
