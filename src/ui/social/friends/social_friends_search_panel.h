#pragma once
#include <memory>

#include "ui/social/friends/social_friends_list_panel.h"

/// The tab that proposes strangers as friends, and finds players by name or id.
class SocialFriendsSearchPanel : public SocialFriendsListPanel {
public:
    SocialFriendsSearchPanel() : SocialFriendsListPanel(SocialTab::FriendsSearch, NobodyProposed) {}

    /// Ends the search once the player has emptied the search field. Players who were found stay listed.
    void EndSearch();
    /// Empties the list, asks the server for players with this name or id, and lists whom it has found.
    Routine SearchRequest(std::string key);

    void SetPlayerId(const std::string& /*id*/) override {}
    void SetTutorialState(const SocialTutorialParams& params) override;
    TabItemToggle::Params GetTabItemToggleData() const override;

protected:
    SocialFriendsItemScroll::Params GetParams() override {
        return _hasSearched ? GetSearchedParams() : GetRandomParams();
    }
    /// The event for changes among the friends: a player who becomes a friend leaves the list of strangers.
    Event<>* ListChanged() const override;
    void Clear() override;
    bool IsAwaitingAnswer() const override { return !_request.expired(); }
    void OnItemCountChange() override;

private:
    static constexpr const char* NobodyProposed = "friends:nobody_proposed";

    SocialFriendsItemScroll::Params GetRandomParams() const;
    SocialFriendsItemScroll::Params GetSearchedParams() const;
    SocialFriendsItem::Params InvitingCardOf(const PlayerProfile& profile, bool isFriend) const;

    bool _hasSearched = false;
    std::weak_ptr<void> _request;  // lives while a search runs
};
