#pragma once
#include <cstddef>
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

}  // namespace Row
