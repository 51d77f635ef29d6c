/*
 * Holds the table of what sets the three kinds apart and looks up their elements and pictures.
 * Pointers to members in the table let the same code read the right list and the right chosen id.
 * A lookup goes from sid to design data to atlas, and gives null if either has no match.
 */
#include "ui/social/profile_element_kind.h"

#include <algorithm>

#include "economy/account/profile/my_profile_service.h"
#include "engine/render/pictures/sprite.h"
#include "foundation/lookups/design_data.h"

// The order must be that of the enum ProfileElement, whose value Of uses as the index.
const std::array<ProfileElementKind, 3> ProfileElementKind::All{{
    {&CustomProfileData::avatars, &PlayerProfile::ProfileViewData::AvatarId, MyProfileService::DefaultAvatar,
     RawTypeConstants::isAvatar, "icons_(IC)", "flash:1592581544"},
    {&CustomProfileData::frames, &PlayerProfile::ProfileViewData::FrameId, MyProfileService::DefaultFrame,
     RawTypeConstants::isFrame, "icons_(IC)", "flash:1592581926"},
    {&CustomProfileData::banners, &PlayerProfile::ProfileViewData::BannerId, MyProfileService::DefaultBanner,
     RawTypeConstants::isBanner, "profile_banners", "flash:1592581994"},
}};

const std::vector<CustomProfileDataItem>& ProfileElementKind::Items() const {
    // Static, because the caller gets a reference into it when the data model is absent.
    static const CustomProfileData none;
    const CustomProfileData* data = PointerHelper::LoadData<CustomProfileDataModel>({});
    return (data ? *data : none).*List;
}

const Sprite* ProfileElementKind::SpriteOf(int sid) const {
    const auto& items = Items();
    const auto item = std::ranges::find(items, sid, &CustomProfileDataItem::Sid);
    const ::Atlas* atlas = Atlases::Get().Get(Atlas);
    return atlas && item != items.end() ? atlas->Find(item->View) : nullptr;
}

const Sprite* ProfileElementKind::SpriteFor(const PlayerProfile::ProfileViewData& view) const {
    const Sprite* chosen = SpriteOf(view.*Chosen);
    // The default goes through the same atlas, so the result is still null if that atlas is
    // absent.
    return chosen ? chosen : SpriteOf(DefaultSid);
}
