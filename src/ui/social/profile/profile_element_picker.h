#pragma once
#include "ui/social/profile/pooled_scroll.h"
#include "ui/social/profile/profile_element_item.h"
#include "ui/social/profile_element_kind.h"
#include "ui/social/tabs/tab_item_panel.h"

class PlayerProfileEditPanel;

/// A tab of the profile's editor with all avatars, all frames or all banners. The player owns those in their stock; new
/// ones are marked until the player leaves the tab.
class ProfileElementPicker : public TabItemPanel {
public:
    void SetTutorialState(const SocialTutorialParams& params) override;
    void Initialize() override;
    void CleanUp() override;
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<ProfileElementPicker>& f);

private:
    const ProfileElementKind& Kind() const { return ProfileElementKind::Of(_element); }
    std::vector<ProfileElementItem::Params> GetParams();
    void Refresh();
    void OnSelect(int sid);
    void ShowChoice();

    ProfileElement _element = ProfileElement::Avatar;
    Ref<PlayerProfileEditPanel> _playerProfileEdit;
    Ref<CustomProfileElementTip> _tip;
    PooledScroll<ProfileElementItem> _itemScroll;
};
