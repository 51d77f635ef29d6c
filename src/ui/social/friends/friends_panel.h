#pragma once
#include "ui/social/tabs/tab_item_panel.h"

class SyncMessagesIndicator;

/// Groups the three tabs that list players. Choosing the group opens the list of friends and fetches new messages.
class FriendsPanel : public TabItemPanel {
public:
    void Initialize() override;
    void CleanUp() override {}
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<FriendsPanel>& f);

private:
    Ref<SyncMessagesIndicator> _syncMessagesIndicator;
};
