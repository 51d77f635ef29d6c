/*
 * Declares the friends tab as a variant of the shared list panel, supplying its players, the event
 * that reports changes and the reaction to a new count.
 */
#pragma once
#include "ui/social/friends/social_friends_list_panel.h"

class SocialFriendsFacebookReward;
class SocialFriendsFilterPanel;

/// The tab of the player's friends, those from the social network first.
class SocialFriendsAll : public SocialFriendsListPanel {
public:
    SocialFriendsAll() : SocialFriendsListPanel(SocialTab::FriendsAll, "flash:1592465657") {}

    void Initialize() override;
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<SocialFriendsAll>& f);

protected:
    SocialFriendsItemScroll::Params GetParams() override;
    Event<>* ListChanged() const override;
    void OnItemCountChange() override;
    void Clear() override;

private:
    // Also registered by name in `Describe`, so the two must be kept in step.
    void OnConnected();

    Ref<SocialFriendsFacebookReward> _facebookReward;
    Ref<SocialFriendsFilterPanel> _filterPanel;
};
