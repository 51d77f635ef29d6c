#pragma once
#include "economy/account/profile/player_profile.h"
#include "engine/ui/graphic.h"

/// A player's avatar in its frame ("parts/social/portrait"), and his banner where the template has one. Only banners
/// need loading.
class ProfileLook : public Component {
public:
    /// What the design data does not know looks as it does for a new player.
    void Show(const PlayerProfile::ProfileViewData& view);
    /// Gives that image the visited friend's picture from the social network, if one comes.
    static void ShowNetworkPictureOfHost(Image& avatar);
    Image& Avatar() const { return *_avatar; }
    Image& Frame() const { return *_frame; }

    static void Describe(Fields<ProfileLook>& f);

private:
    Ref<Image> _avatar, _frame, _banner;
};
