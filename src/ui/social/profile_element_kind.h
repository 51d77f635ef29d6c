#pragma once
#include <array>

#include "economy/account/profile/player_profile.h"
#include "foundation/lookups/raw_type_constants.h"
#include "gamedata/presentation/custom_profile_data_model.h"

class Sprite;

enum class ProfileElement { Avatar, Frame, Banner };
inline auto Names(ProfileElement) {
    using enum ProfileElement;
    return EnumNames<ProfileElement>{{"avatar", Avatar}, {"frame", Frame}, {"banner", Banner}};
}

/// What differs between avatars, frames and banners, the three things that players choose for their cards.
struct ProfileElementKind {
    std::vector<CustomProfileDataItem> CustomProfileData::*List;
    int PlayerProfile::ProfileViewData::*Chosen;
    int DefaultSid;
    RawTypeConstants::Test IsOfKind;
    const char *Atlas, *TitleKey;

    static const std::array<ProfileElementKind, 3> All;
    static const ProfileElementKind& Of(ProfileElement element) { return All[std::size_t(element)]; }

    /// Returns all avatars, all frames or all banners in the design data.
    const std::vector<CustomProfileDataItem>& Items() const;
    /// The picture of an avatar, frame or banner; null for a sid of another kind, and while the atlas is not loaded.
    const Sprite* SpriteOf(int sid) const;
    /// The picture of the avatar, frame or banner that a player has chosen; a new player's if the design data lacks it.
    const Sprite* SpriteFor(const PlayerProfile::ProfileViewData& view) const;
};
