#pragma once
#include "ui/social/friends/social_friends_list_panel.h"

class SocialFriendsRequestPanel : public SocialFriendsListPanel {
public:
    SocialFriendsRequestPanel() : SocialFriendsListPanel(SocialTab::FriendsRequest, "flash:1592473459") {}

    TabItemToggle::Params GetTabItemToggleData() const override;

protected:
    SocialFriendsItemScroll::Params GetParams() override;
    bool IsFilledOffline() const override { return false; }
    Event<>* ListChanged() const override;
    void OnItemCountChange() override;
};
