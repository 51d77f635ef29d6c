#pragma once
#include <cstdint>
#include <functional>

#include "engine/scene/object.h"

/// What a tap on a row, a card or a button gets the player. The code that fills such an object states its purpose,
/// which holds for all that lies on the object. The lists ask for it (`ItemPool`, `FillSlots`, `BaseScrollItem`), and
/// so do the buttons that cost something (`DoubleClickEventHandler`, `Checkout`). Elsewhere it takes a line:
///
///     Purpose::Say(*_sheet, order.Number);
///
/// `SecondTaps` compares purposes, so that no player gets what has come under their finger only just now.
class Purpose : public Component {
public:
    /// Says what a row, a card or a button stands for: ids, amounts or keys, which together tell it from all that may
    /// take its place.
    template <class... Parts>
    static void Say(Object& part, const Parts&... what) {
        part.GetOrAdd<Purpose>()._what = Join(what...);
    }
    /// Says what a tap on an object costs, in the game's money.
    static void SayPrice(Object& part, std::int64_t price) { part.GetOrAdd<Purpose>()._price = price; }
    static void SayRealMoney(Object& part) { part.GetOrAdd<Purpose>()._isForRealMoney = true; }

    struct Terms {
        std::size_t What = 0;
        std::int64_t Price = 0;
        bool IsForRealMoney = false;
        /// Whether a tap still gives players what they have seen, for no more than they have seen, though the terms
        /// have changed to `now`. A lower price is fine: speeding something up gets cheaper as time passes.
        bool Hold(const Terms& now) const { return now.What == What && now.Price <= Price; }
    };
    /// Returns what a tap on an object gets the player, and what it costs, as far as this was said of the object or of
    /// those on which it lies.
    static Terms Of(const Object& part);
    /// A number that is equal for buttons which do the same work, so that quick taps on them are not taken for
    /// mistakes: the same button for the same thing, or buttons whose templates say so (`Button::Work`).
    static std::size_t WorkOf(const Object& button, const Terms& terms);

    static void Describe(Fields<Purpose>& f) { f.Base<Component>(); }

private:
    template <class... Parts>
    static std::size_t Join(const Parts&... parts) {
        static_assert(sizeof...(Parts) > 0, "say what tells this one from the others");
        std::size_t joined = 0;
        ((joined = Add(joined, std::hash<Parts>()(parts))), ...);
        return joined;
    }
    static std::size_t Add(std::size_t joined, std::size_t part) { return (joined ^ part) * 0x9E3779B97F4A7C15 + 1; }

    std::size_t _what = 0;
    std::int64_t _price = 0;
    bool _isForRealMoney = false;
};
