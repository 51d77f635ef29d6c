#pragma once
#include <string>

#include "ui/social/cards/social_friends_item_scroll.h"
#include "ui/social/cards/social_friends_item_scroll_content_empty.h"
#include "ui/social/cards/social_friends_search_items.h"
#include "ui/social/tabs/tab_item_panel.h"

class SyncMessagesIndicator;

/// Base of the three tabs that list players ("parts/social/list_tab"). While the player looks at a profile opened from
/// the list, the list goes on following changes.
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
    /// True while the list waits for a search that will fill it.
    virtual bool IsAwaitingAnswer() const { return false; }
    /// The event for players who come onto the list or leave it; null for a list that follows no changes.
    virtual Event<>* ListChanged() const { return nullptr; }
    /// Shows or hides the search field and other parts around the list, when the number of listed players has changed.
    virtual void OnItemCountChange() = 0;
    virtual void Clear();
    void ReloadScroll();
    void TellWhyEmpty(bool isOffline);
    /// Sets the text for a list that is empty though nothing is filtered out.
    void SetEmptyText(const char* key) { _emptyTextKey = key; }

    /// Returns a player's card, whose button with three dots offers a visit and the profile.
    SocialFriendsItem::Params CardOf(const PlayerProfile& profile) const;
    SocialFriendsItem::Action RemoveItemAction() const;
    /// True if the search field is of use: the list has players, or is empty only because of the field's text.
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
