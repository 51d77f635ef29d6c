#pragma once
#include "services/settings/tabs/avatar_item.h"
#include "services/settings/tabs/settings_tab_content.h"
#include "ui/framework/lists/item_pool.h"

class InputFieldIndicator;

/// The second tab of the settings: the player's level, name and avatar. Avatars that they do not own yet, and their
/// picture on the social network, can be tried on until the tab is shown again.
class ProfileTabContent : public SettingsTabContent {
public:
    ProfileTabContent() : SettingsTabContent(Type::Profile) {}
    void InitialInitialize() override;
    static void Describe(Fields<ProfileTabContent>& f);

protected:
    void Fill() override;

private:
    void AvatarSelected(AvatarItem& item);
    void EditButton();
    void NameSet();

    Ref<Image> _profileAvatar;
    Ref<Label> _levelText;
    Ref<InputFieldIndicator> _nameInput;
    ItemPool<AvatarItem> _avatarItems;
    Ref<AvatarItem> _currentAvatar;
};
