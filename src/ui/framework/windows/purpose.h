#pragma once
#include <cstdint>
#include <functional>

#include "engine/scene/object.h"

/// What a tap gets. Whoever fills a row, a card or a button says it, since he has it in his hands, and it holds for all
/// that lies on that object. The lists ask for it (`ItemPool`, `FillSlots`, `BaseScrollItem`), and so do the buttons
/// that cost something (`DoubleClickEventHandler`, `Checkout`). Elsewhere it takes a line:
///
///     Purpose::Say(*_sheet, order.Number);
///
/// `SecondTaps` compares it, so that nobody gets what has come under his finger only just now.
class Purpose : public Component {
public:
    /// What it stands for: ids, amounts or keys, which together tell it from all else that may come to stand there.
    template <class... Parts>
    static void Say(Object& part, const Parts&... what) {
        part.GetOrAdd<Purpose>()._what = Join(what...);
    }
    /// What it costs, in the game's money.
    static void SayPrice(Object& part, std::int64_t price) { part.GetOrAdd<Purpose>()._price = price; }
    /// It costs real money.
    static void SayRealMoney(Object& part) { part.GetOrAdd<Purpose>()._isForRealMoney = true; }

    struct Terms {
        std::size_t What = 0;
        std::int64_t Price = 0;
        bool IsForRealMoney = false;
        /// Whoever has seen these gets that, and for no more. Time that runs down makes things cheaper.
        bool Hold(const Terms& now) const { return now.What == What && now.Price <= Price; }
    };
    /// Of a part, with all that was said of what it lies on.
    static Terms Of(const Object& part);
    /// Tells whether two buttons do the same work, so that a quick hand goes on with it from one to the other: the same
    /// button for the same thing, or two whose templates say so (`Button::Work`).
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
