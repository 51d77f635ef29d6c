#pragma once
#include "ui/social/tabs/tab_item_panel.h"

class SyncMessagesIndicator;

/// The group of the three lists of players. Choosing it opens the friends and looks for new messages.
class FriendsPanel : public TabItemPanel {
public:
    void Initialize() override;
    void CleanUp() override {}
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<FriendsPanel>& f);

private:
    Ref<SyncMessagesIndicator> _syncMessagesIndicator;
};
