/*
 * Dresses a player's portrait with the chosen avatar, frame and banner, and can replace an avatar
 * with the visited friend's network picture once it arrives.
 */
#include "ui/social/profile_look.h"

#include "social/facebook_manager.h"
#include "social/social_data_manager.h"
#include "ui/social/profile_element_kind.h"

void ProfileLook::Show(const PlayerProfile::ProfileViewData& view) {
    const auto dress = [&view](Image& image, ProfileElement element) {
        image.SetSprite(ProfileElementKind::Of(element).SpriteFor(view));
    };
    dress(*_avatar, ProfileElement::Avatar);
    dress(*_frame, ProfileElement::Frame);
    if (_banner) dress(*_banner, ProfileElement::Banner);
}

void ProfileLook::ShowNetworkPictureOfHost(Image& avatar) {
    if (!FacebookManager::IsLoadingAvatarEnabled()) return;
    const PlayerProfile host = SocialDataManager::VisitFriend()->NextHost();
    const auto onPicture = [image = Ref<Image>(&avatar), id = host.Id](const Sprite* picture) {
        // By the time the picture comes, the image may be gone or the player may be visiting
        // someone else. A picture asked for during a visit to A is dropped if the host is now B.
        if (image && SocialDataManager::VisitFriend()->NextHost().Id == id) image->SetSprite(picture);
    };
    FacebookManager::LoadFbProfilePicture(onPicture, host.Common.FacebookId);
}

void ProfileLook::Describe(Fields<ProfileLook>& f) {
    f("avatar", &ProfileLook::_avatar);
    f("frame", &ProfileLook::_frame);
    f("banner", &ProfileLook::_banner);
}
