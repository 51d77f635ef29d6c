/*
 * Builds a table of the names of all `EventType` values from `First` to `Last` at compile time,
 * from which `NameOf` reads.
 */
#include <array>
#include <utility>

#include "economy/events/event_data.h"

namespace {

/// The enumerator as the compiler writes it, or empty for a number without one.
template <EventType Event>
constexpr std::string_view Name() {
    std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::string_view type = "EventType::";
    // A number without an enumerator is written as a cast, which lacks this prefix.
    const auto name = text.rfind(type);
    return name == text.npos ? ""
                             : text.substr(name + type.size(), text.find_first_of(";]", name) - name - type.size());
}

// These must stay the lowest and highest enumerators, since `NameOf` returns an empty name outside
// them.
constexpr int First = int(EventType::None), Last = int(EventType::ForceRefreshMaterialSwapHouse);

template <int... Offsets>
constexpr auto NamesOfAll(std::integer_sequence<int, Offsets...>) {
    return std::array{Name<EventType(First + Offsets)>()...};
}

}  // namespace

std::string_view NameOf(EventType event) {
    static constexpr auto names = NamesOfAll(std::make_integer_sequence<int, Last - First + 1>());
    return int(event) < First || int(event) > Last ? "" : names[std::size_t(int(event) - First)];
}
