#pragma once
#include "services/settings/tabs/avatar_item.h"
#include "services/settings/tabs/settings_tab_content.h"
#include "ui/framework/lists/item_pool.h"

class InputFieldIndicator;

/// The second tab of the settings: the player's level and name, and all avatars to try on. Only the name is stored;
/// an avatar is chosen for good in the profile's editor.
class ProfileTabContent : public SettingsTabContent {
public:
    ProfileTabContent() : SettingsTabContent(Type::Profile) {}
    void InitialInitialize() override;
    static void Describe(Fields<ProfileTabContent>& f);

protected:
    void Fill() override;

private:
    void AvatarSelected(AvatarItem& item);
    void ShowAvatar();
    void EditButton();
    void NameSet();

    Ref<Image> _profileAvatar;
    Ref<Label> _levelText;
    Ref<InputFieldIndicator> _nameInput;
    ItemPool<AvatarItem> _avatarItems;
    Ref<AvatarItem> _currentAvatar;
    int _ownAvatar = -1;  // the profile's, when the tab was last filled: a new one takes the place of what was tried on
};
