#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

class Object;

/// A row, card or slot that lists fill again and again. Its buttons stay the same objects then, and mean something
/// else.
namespace Row {

/// Tags the object of each.
inline constexpr const char* Tag = "Row";

/// A number for what a part of the interface means to the player: the words and goods on its row, or on itself where it
/// stands in none. Amounts do not count, since time runs down and prices with it.
std::size_t MeaningOf(const Object& part);

/// "4.99 EUR": an amount with the code of its currency.
bool IsMoney(std::string_view text);

/// What somebody sees who puts a finger there: what it is, how much of it, and for how much.
struct Terms {
    std::size_t Meaning = 0;
    std::size_t Amounts = 0;  // "x5" and "4.99 EUR" on its row
    std::int64_t Price = 0;   // on the button itself, in coins or bucks
    /// He still gets that, and for no more. Time that runs down makes things cheaper.
    bool Hold(const Terms& now) const { return now.Meaning == Meaning && now.Amounts == Amounts && now.Price <= Price; }
};
Terms TermsOf(const Object& part);

}  // namespace Row
