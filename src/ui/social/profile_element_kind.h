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

/// What differs between the three things with which a player dresses his card.
struct ProfileElementKind {
    std::vector<CustomProfileDataItem> CustomProfileData::*List;
    int PlayerProfile::ProfileViewData::*Chosen;
    int DefaultSid;
    RawTypeConstants::Test IsOfKind;
    const char *Atlas, *TitleKey;

    static const std::array<ProfileElementKind, 3> All;
    static const ProfileElementKind& Of(ProfileElement element) { return All[std::size_t(element)]; }

    /// All that the design data has.
    const std::vector<CustomProfileDataItem>& Items() const;
    /// Null for a sid of another kind, and while the atlas is not loaded.
    const Sprite* SpriteOf(int sid) const;
    /// Of what a player has chosen; what the design data does not know looks as it does for a new player.
    const Sprite* SpriteFor(const PlayerProfile::ProfileViewData& view) const;
};
