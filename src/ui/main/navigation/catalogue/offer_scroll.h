#pragma once
#include <vector>

#include "ui/framework/lists/base_scroll_item.h"

/// An upright list of wide offer cards, beside the `ScrollView` that moves it.
template <class TItem, class TParams>
class OfferScroll : public BaseScrollItem<TItem, TParams, int> {
public:
    /// Once, when it has its size.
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
    /// In place of what it showed, from the top.
    void Show(std::vector<TParams> cards) {
        this->CleanUp();
        int key = 0;
        for (TParams& card : cards) _cards[key++] = std::move(card);
        this->Initialize(0, -1, true, true);
    }

    static void Describe(Fields<OfferScroll>& f) { f("repository", &OfferScroll::_repository); }

private:
    Ref<RectTransform> _repository;
    OrderedMap<int, TParams> _cards;
};
