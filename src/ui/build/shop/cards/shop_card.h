#pragma once
#include "engine/motion/sequence.h"
#include "ui/framework/lists/base_scroll_item.h"

/// The colours of a shop item's card and of its information panel: open, locked, sold for bucks, on special offer.
enum class ShopViewType { LightBlue, Blue, Brown, Purple };
inline auto Names(ShopViewType) {
    using enum ShopViewType;
    return EnumNames<ShopViewType>{{"LightBlue", LightBlue}, {"Blue", Blue}, {"Brown", Brown}, {"Purple", Purple}};
}

/// How the shop's cards move, those of items and of updates alike. Each movement ends the one before it.
class ShopCardMotion {
public:
    /// Ends the card's movement, and puts the card into its slot.
    void Reset(const Component& card);
    /// Makes the card hop in when the shop opens.
    void Show(const Component& card, float delay);
    /// Makes the card nod when the player changes to another tab.
    void Change(const Component& card, float delay);
    /// Makes the card swell when a "Find" button has led the player to it. The caller may add movements to the returned
    /// sequence.
    Sequence& Accent(const Component& card, float delay, float seconds);

private:
    Sequence& Begin(const Component& card, float delay);
    Sequence _sequence;
};

/// Base of the shop's cards: those of items and those of content updates.
template <class TData>
class ShopCard : public IScrollItem<TData> {
public:
    void InitialInitialize(const TData& data) override {
        _data = data;
        _motion.Reset(*this);
    }
    void PlayShowAnimation(float delay) override { _motion.Show(*this, delay); }
    void PlayChangeAnimation(float delay) override { _motion.Change(*this, delay); }

protected:
    TData _data;
    ShopCardMotion _motion;
};
