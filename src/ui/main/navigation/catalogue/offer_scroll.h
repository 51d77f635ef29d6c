#pragma once
#include <vector>

#include "ui/framework/lists/base_scroll_item.h"

/// An upright list of wide offer cards. The `ScrollView` that moves it is on the same object.
template <class TItem, class TParams>
class OfferScroll : public BaseScrollItem<TItem, TParams, int> {
public:
    /// Sets up the list; called once, when the list has its size.
    void SetUp(std::string itemTemplate, Int2 cardSize) {
        auto& settings = this->ScrollParams;
        settings.ScrollRect = this->template Get<ScrollView>();
        settings.Repository = _repository;
        settings.ItemOriginal = std::move(itemTemplate);
        settings.CarcassOriginal = "parts/hub/list_slot";
        settings.CarcassSize = cardSize;
        settings.ScrollType = ScrollType::Vertical;
        settings.HasDummyItem = true;
        settings.DataCollectionByType = [this](int, int) -> OrderedMap<int, TParams>& { return _cards; };
        this->InitializeByDefault();
    }
    /// Shows these cards in place of the earlier ones, from the top.
    void Show(std::vector<TParams> cards) {
        this->CleanUp();
        Take(std::move(cards));
        this->Initialize(0, -1, true, true);
    }
    /// Shows the cards as they are now, without moving the list.
    void Update(std::vector<TParams> cards) {
        Take(std::move(cards));
        this->Refresh(0);
    }

    static void Describe(Fields<OfferScroll>& f) { f("repository", &OfferScroll::_repository); }

private:
    void Take(std::vector<TParams> cards) {
        _cards.Clear();
        int key = 0;
        for (TParams& card : cards) _cards[key++] = std::move(card);
    }

    Ref<RectTransform> _repository;
    OrderedMap<int, TParams> _cards;
};
