#pragma once
#include "economy/account/profile/player_profile.h"
#include "engine/ui/graphic.h"

/// A player's avatar in its frame ("parts/social/portrait"), and their banner where the template has one. Only banners
/// need loading.
class ProfileLook : public Component {
public:
    /// Shows the avatar, frame and banner that a player has chosen, or a new player's where the design data lacks them.
    void Show(const PlayerProfile::ProfileViewData& view);
    /// Shows the visited friend's picture from the social network in this image, if one comes.
    static void ShowNetworkPictureOfHost(Image& avatar);
    Image& Avatar() const { return *_avatar; }
    Image& Frame() const { return *_frame; }

    static void Describe(Fields<ProfileLook>& f);

private:
    Ref<Image> _avatar, _frame, _banner;
};
