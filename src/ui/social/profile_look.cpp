#include "ui/social/profile_look.h"

#include "ui/social/profile_element_kind.h"

void ProfileLook::Show(const PlayerProfile::ProfileViewData& view) {
    const auto dress = [&view](Image& image, ProfileElement element) {
        const ProfileElementKind& kind = ProfileElementKind::Of(element);
        const Sprite* chosen = kind.SpriteOf(view.*kind.Chosen);
        image.SetSprite(chosen ? chosen : kind.SpriteOf(kind.DefaultSid));
    };
    dress(*_avatar, ProfileElement::Avatar);
    dress(*_frame, ProfileElement::Frame);
    if (_banner) dress(*_banner, ProfileElement::Banner);
}

void ProfileLook::Describe(Fields<ProfileLook>& f) {
    f("avatar", &ProfileLook::_avatar);
    f("frame", &ProfileLook::_frame);
    f("banner", &ProfileLook::_banner);
}
