#pragma once
#include <string>

#include "ui/social/cards/social_friends_item_scroll.h"
#include "ui/social/cards/social_friends_item_scroll_content_empty.h"
#include "ui/social/cards/social_friends_search_items.h"
#include "ui/social/tabs/tab_item_panel.h"

class SyncMessagesIndicator;

/// Base of the three tabs that list players ("parts/social/list_tab"). While the player looks at the profile of one of
/// them, the list stays as it is and goes on following its changes.
class SocialFriendsListPanel : public TabItemPanel {
public:
    void SetPlayerId(const std::string& id) override { _focusedPlayerId = id; }
    void Initialize() override;
    void CleanUp() override;
    void OnWindowClosed() override { Clear(); }

    static void Describe(Fields<SocialFriendsListPanel>& f);

protected:
    SocialFriendsListPanel(SocialTab tab, const char* emptyTextKey) : _tab(tab), _emptyTextKey(emptyTextKey) {}
    void OnCreate() override;

    virtual SocialFriendsItemScroll::Params GetParams() = 0;
    virtual bool IsFilledOffline() const { return true; }
    /// Somebody else is about to fill it.
    virtual bool IsAwaitingAnswer() const { return false; }
    /// Tells that who belongs on the list has changed; null for a list that does not follow.
    virtual Event<>* ListChanged() const { return nullptr; }
    /// Shows or hides what stands around the list.
    virtual void OnItemCountChange() = 0;
    virtual void Clear();
    void ReloadScroll();
    void TellWhyEmpty(bool isOffline);
    /// For whom the list is empty without a filter.
    void SetEmptyText(const char* key) { _emptyTextKey = key; }

    /// Its three dots offer a visit and the profile.
    SocialFriendsItem::Params CardOf(const PlayerProfile& profile) const;
    SocialFriendsItem::Action RemoveItemAction() const;
    /// There is something to filter, or a filter to take back.
    bool IsFilterUseful() const { return !_scroll->IsEmpty() || !_search->IsEmpty(); }

    Ref<SocialFriendsItemScroll> _scroll;
    Ref<SocialFriendsSearchItemBase> _search;
    Ref<SocialFriendsItemScrollContentEmpty> _scrollContentEmpty;
    std::string _focusedPlayerId;

private:
    void CheckNoInternet();
    void ShowWhyEmpty() const;
    void LookForConnection();
    static Routine AskForMissing(Ref<SocialFriendsListPanel> panel);
    void ReloadUnlessSearching();

    const SocialTab _tab;
    const char* _emptyTextKey;
    Ref<SocialFriendItemHiddenButtons> _hiddenButtons;
    Ref<SyncMessagesIndicator> _syncMessagesIndicator;
    bool _isFollowing = false, _isCleanUpUnavailable = false, _isOffline = false;
};
