/*
 * Keeps one row of data per listed player and gives a row a card only when one is needed. Changes
 * to the rows or filters end in `OnRowsChanged`, which renews the count and the content height,
 * places the cards in view and then raises the event. Scrolling runs only `ShowCardsInView`. A row
 * keeps its card until it is removed or the list is emptied.
 */
#include "ui/social/cards/social_friends_item_scroll.h"

#include <algorithm>

void SocialFriendsItemScroll::OnCreate() {
    _scrollRect->ValueChanged.Subscribe(this, [this](Vec2) { ShowCardsInView(); });
}

// ---- who is listed

void SocialFriendsItemScroll::Initialize(Params params) {
    _isInitialized = true;
    for (SocialFriendsItem::Params& data : params.ItemDatas) _rows.push_back({std::move(data)});
    _countDescription = std::move(params.CountDescription);
    // Comes before `OnRowsChanged`, so that the first cards are made for the top of the list and
    // not for an old scroll position.
    ScrollTo(0);
    OnRowsChanged();
}

void SocialFriendsItemScroll::Reinitialize(Params params) {
    if (!_isInitialized) return Initialize(std::move(params));
    std::map<std::string, SocialFriendsItem::Params> players;
    for (const SocialFriendsItem::Params& data : params.ItemDatas) players.emplace(data.Profile.Id, data);
    RemoveRows([&](const Row& row) { return !players.contains(row.Id()); });
    for (Row& row : _rows) {
        // Taking the player out of the map leaves only the newcomers there for the loop below.
        // With rows A, B, C and new data C, D, A, B is removed, A and C keep their order, and D is
        // added: A, C, D.
        auto player = players.extract(row.Id());
        if (player.empty()) continue;
        row.Data = std::move(player.mapped());
        if (row.Card && !row.Card->Shows(row.Data)) row.Card->Initialize(row.Data);
    }
    for (SocialFriendsItem::Params& data : params.ItemDatas)
        if (players.erase(data.Profile.Id)) _rows.push_back({std::move(data)});
    _countDescription = std::move(params.CountDescription);
    Filtrate();
}

void SocialFriendsItemScroll::RemoveItem(const std::string& playerId) {
    if (!_isInitialized) return;
    RemoveRows([&](const Row& row) { return row.Id() == playerId; });
    OnRowsChanged();
}

void SocialFriendsItemScroll::RemoveRows(const std::function<bool(const Row&)>& isMeant) {
    // Cards go back to the pool first; once the rows are erased, nothing here tells which cards
    // were theirs.
    for (const Row& row : _rows)
        if (row.Card && isMeant(row)) _cards.Return(*row.Card);
    std::erase_if(_rows, isMeant);
}

void SocialFriendsItemScroll::CleanUp() {
    _isInitialized = false;
    _cards.ReturnAll();
    _rows.clear();
    _countText->SetText("");
    _scrollRect->Content()->SetHeight(0);
}

int SocialFriendsItemScroll::ActiveItemsCount() const {
    return int(std::ranges::count(_rows, true, &Row::IsActive));
}

bool SocialFriendsItemScroll::Shows(const std::string& playerId) const {
    return std::ranges::any_of(_rows, [&](const Row& row) { return row.IsActive && row.Id() == playerId; });
}

void SocialFriendsItemScroll::OnRowsChanged() {
    const int count = ActiveItemsCount();
    _countText->SetText(_countDescription + " " + std::to_string(count));
    _scrollRect->Content()->SetHeight(_rowHeight * float(count));
    ShowCardsInView();
    ItemCountChanged.Raise();
}

// ---- filters

void SocialFriendsItemScroll::SetFilter(FilterKey key, Predicate predicate) {
    if (predicate)
        _filterPredicates[key] = std::move(predicate);
    else
        _filterPredicates.erase(key);
    Filtrate();
}

void SocialFriendsItemScroll::ClearAllFilters() {
    _filterPredicates.clear();
    Filtrate();
}

void SocialFriendsItemScroll::Filtrate() {
    // A filter set while the list is not initialized is only stored, with no count and no event.
    if (!_isInitialized) return;
    // A player must pass every filter; with no filters, `all_of` is true and all rows are active.
    for (Row& row : _rows)
        row.IsActive = std::ranges::all_of(_filterPredicates, [&](const auto& one) { return one.second(row.Data); });
    OnRowsChanged();
}

// ---- cards

SocialFriendsItem& SocialFriendsItemScroll::CardOf(Row& row) {
    if (!row.Card) {
        row.Card = &_cards.Take(row.Id());
        row.Card->GetObject().Name = "player" + row.Id();
        row.Card->Initialize(row.Data);
    }
    return *row.Card;
}

SocialFriendsItem* SocialFriendsItemScroll::GetFriendItem(std::size_t index) {
    // The index counts all rows, including those that the filters hide, so the returned card may
    // be inactive.
    if (index >= _rows.size()) return nullptr;
    SocialFriendsItem& card = CardOf(_rows[index]);
    ShowCardsInView();
    return &card;
}

void SocialFriendsItemScroll::ShowCardsInView() {
    const float from = _scrollRect->Content()->AnchoredPosition().y, to = from + _scrollRect->Viewport().Size().y;
    float top = 0;
    for (Row& row : _rows) {
        // Rows that touch the view count as in view. With rows 100 high, a view of 250 and a
        // scroll of 150, the range is 150 to 400: the rows at 100, 200 and 300 are shown, the one
        // at 400 is not. Filtered rows take up no height.
        const bool isInView = row.IsActive && top + _rowHeight > from && top < to;
        if (isInView) CardOf(row).Get<RectTransform>()->SetAnchoredPosition({0, -top - _rowHeight / 2});
        if (row.Card) row.Card->GetObject().SetActive(isInView);
        if (row.IsActive) top += _rowHeight;
    }
}

void SocialFriendsItemScroll::ScrollDownOnActive(const std::string& playerId) {
    const auto row = std::ranges::find(_rows, playerId, &Row::Id);
    if (row == _rows.end()) return;
    CardOf(*row).PointOnCard();
    if (row->IsActive) {
        // Near the end the scroll stops at the last full view: for the last of 10 rows of 100 in a
        // view of 250, `above` is 900 and the limit 750. If the list is shorter than the view, the
        // limit is negative and `ScrollTo` raises it to 0.
        const float above = _rowHeight * float(std::ranges::count(_rows.begin(), row, true, &Row::IsActive));
        ScrollTo(std::min(above, _scrollRect->Content()->Size().y - _scrollRect->Viewport().Size().y));
    }
    ShowCardsInView();
}

void SocialFriendsItemScroll::ScrollTo(float y) {
    _scrollRect->Stop();
    _scrollRect->Content()->SetAnchoredPosition({0, std::max(y, 0.0f)});
}

void SocialFriendsItemScroll::Describe(Fields<SocialFriendsItemScroll>& f) {
    f("scrollRect", &SocialFriendsItemScroll::_scrollRect);
    f("countText", &SocialFriendsItemScroll::_countText);
    f("cards", &SocialFriendsItemScroll::_cards);
    f("rowHeight", &SocialFriendsItemScroll::_rowHeight);
}
