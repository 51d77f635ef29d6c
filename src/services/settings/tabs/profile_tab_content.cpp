/*
 * Fills the profile tab with the player's level, name and avatars, and writes a changed name or
 * avatar back to the profile. InitialInitialize has to run before Fill, because it creates the
 * items that Fill goes through and gives them the callback to AvatarSelected. Both edits work
 * alike: they copy the profile, change one field and hand the copy to ApplyChanges, unless the
 * value is still the same.
 */
#include "services/settings/tabs/profile_tab_content.h"

#include <utility>

#include "economy/account/user_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/economy/material_data_model.h"
#include "ui/framework/elements/input_field_indicator.h"
#include "ui/framework/windows/shows_world.h"

void ProfileTabContent::InitialInitialize() {
    const auto select = [this](AvatarItem& item) { AvatarSelected(item); };
    for (const MaterialDataItem& material : PointerHelper::LoadModel<MaterialDataModel>()->GetAllData()) {
        // The text may stand anywhere in Preview, not only at its start; materials without it get
        // no item.
        if (material.Preview.find("QX_Ava") == std::string::npos) continue;
        const Sprite* picture = PointerHelper::LoadSprite(material.Preview);
        _avatarItems.Take(material.Sid).InitializeByDefault(select, material.Sid, picture);
    }
    _avatarItems.Take(AvatarItem::NoSid).InitializeByDefault(select, AvatarItem::NoSid, nullptr);
}

void ProfileTabContent::Fill() {
    const PlayerProfile& profile = UserManager::MyProfile().Data();
    const auto showLevel = [this] { _levelText->SetText(std::to_string(UserManager::UserLevel())); };
    showLevel();
    // The callback holds its own copy of showLevel, so it does not depend on this local variable
    // once Fill has returned.
    ShowsWorld(*this, {Shown::Player, Shown::Stock}, [this, showLevel] {
        showLevel();
        for (const auto& item : _avatarItems.InUse())
            if (item->Sid() != AvatarItem::NoSid) item->Initialize();  // the player may own it by now
    });
    _nameInput->Field().SetText(profile.Common.Name);
    for (const auto& item : _avatarItems.InUse()) {
        item->Initialize();
        if (item->Sid() == profile.View.AvatarId) item->OnSelected();
    }
}

// ---- the avatar

/// Shows the tapped avatar, and makes it the player's if they own it. While an avatar is only tried on, the frame that
/// marks the chosen one stays around the player's own.
void ProfileTabContent::AvatarSelected(AvatarItem& item) {
    _profileAvatar->SetSprite(item.AvatarImage().Sprite());
    _profileAvatar->SetGray(item.AvatarImage().IsGray());
    // An avatar that is not open stops here with only the large picture changed. The current one
    // stops too, so it is neither deselected nor saved again.
    if (!item.IsOpen() || _currentAvatar == &item) return;
    if (_currentAvatar) _currentAvatar->Deselected();
    _currentAvatar = &item;
    PlayerProfile profile = UserManager::MyProfile().Data();
    // std::exchange puts the new id into the copy and returns the old one. If the profile holds 7,
    // selecting 7 saves nothing, while selecting 9 saves the copy with 9.
    if (std::exchange(profile.View.AvatarId, item.Sid()) != item.Sid()) UserManager::MyProfile().ApplyChanges(profile);
}

// ---- the name

void ProfileTabContent::EditButton() {
    _nameInput->Field().Select();
}

void ProfileTabContent::NameSet() {
    if (!_nameInput->IsValid()) return _nameInput->ShakeCross();
    PlayerProfile profile = UserManager::MyProfile().Data();
    if (profile.Common.Name == _nameInput->TypedText()) return;
    profile.Common.Name = _nameInput->TypedText();
    UserManager::MyProfile().ApplyChanges(profile);
}

void ProfileTabContent::Describe(Fields<ProfileTabContent>& f) {
    using T = ProfileTabContent;
    f.Base<SettingsTabContent>();
    f("profileAvatar", &T::_profileAvatar);
    f("levelText", &T::_levelText);
    f("nameInput", &T::_nameInput);
    f("avatarItems", &T::_avatarItems);
    f.Method("EditButton", &T::EditButton);
    f.Method("NameSet", &T::NameSet);
}
