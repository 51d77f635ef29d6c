#pragma once
#include "engine/ui/controls/toggle_group.h"

class SocialFriendsItemScroll;

/// Two check boxes that list only the friends from the social network, or only those from the game.
class SocialFriendsFilterPanel : public Component {
public:
    /// At the first opening, chooses the social network's filter for a player who is not connected: in place of the
    /// empty list they see the reward for connecting.
    void InitFocusOnFacebookReward();
    void ClearAllFilters() { _toggleGroup->SetAllOff(); }

    static void Describe(Fields<SocialFriendsFilterPanel>& f);

private:
    void FiltrateByFb();
    void FiltrateByQx();

    Ref<SocialFriendsItemScroll> _scroll;
    Ref<Toggle> _facebookToggle, _qxToggle;
    Ref<ToggleGroup> _toggleGroup;
    int _openCount = 0;
};
