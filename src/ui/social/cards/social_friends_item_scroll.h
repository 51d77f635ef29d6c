#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/controls/scroll_view.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/social/cards/social_friends_item.h"

/// A list of players that can be filtered, with their number above it. Cards are made when they first come into view,
/// and are active only there, so a long list opens and scrolls like a short one.
class SocialFriendsItemScroll : public Component {
public:
    struct Params {
        std::string CountDescription;
        std::vector<SocialFriendsItem::Params> ItemDatas{};
    };
    enum class FilterKey { Name = -1, Random, Facebook };
    using Predicate = std::function<bool(const SocialFriendsItem::Params&)>;

    Event<> ItemCountChanged;

    /// Adds the players and scrolls to the top of the list.
    void Initialize(Params params);
    /// Lists these players in place of the earlier ones. Players listed already keep their places, with updated cards;
    /// new players come last. Filters hold for all of them.
    void Reinitialize(Params params);
    void RemoveItem(const std::string& playerId);
    /// Empties the list. Filters stay, and no event is raised.
    void CleanUp();
    bool IsInitialized() const { return _isInitialized; }

    /// Lists only the players for whom `predicate` is true. An empty predicate removes the filter with this key.
    void SetFilter(FilterKey key, Predicate predicate);
    void ClearAllFilters();

    /// Brings the player's card to the top and points at it.
    void ScrollDownOnActive(const std::string& playerId);
    /// The card at this place of the list; null beyond its end.
    SocialFriendsItem* GetFriendItem(std::size_t index);
    /// Returns how many players pass the filters.
    int ActiveItemsCount() const;
    bool IsEmpty() const { return ActiveItemsCount() == 0; }
    /// True if the player is listed and passes the filters.
    bool Shows(const std::string& playerId) const;
    bool HidesSomebody() const { return ActiveItemsCount() < std::ssize(_rows); }
    ScrollView& ScrollRect() const { return *_scrollRect; }

    static void Describe(Fields<SocialFriendsItemScroll>& f);

protected:
    void OnCreate() override;

private:
    struct Row {
        SocialFriendsItem::Params Data;
        bool IsActive = true;
        Ref<SocialFriendsItem> Card{};
        const std::string& Id() const { return Data.Profile.Id; }
    };
    SocialFriendsItem& CardOf(Row& row);
    void RemoveRows(const std::function<bool(const Row&)>& isMeant);
    void Filtrate();
    void OnRowsChanged();
    void ScrollTo(float y);
    void ShowCardsInView();

    Ref<ScrollView> _scrollRect;
    Ref<Label> _countText;
    ItemPool<SocialFriendsItem> _cards;
    float _rowHeight = 0;

    std::vector<Row> _rows;
    std::map<FilterKey, Predicate> _filterPredicates;
    std::string _countDescription;
    bool _isInitialized = false;
};
