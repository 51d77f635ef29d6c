#include "gamedata/event_type.h"

#include <string>
#include <utility>

namespace {

/// Returns the name of an event type as the compiler writes it; empty for a number without an enumerator.
template <EventType Event>
constexpr std::string_view Name() {
    std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::string_view type = "EventType::";
    const auto name = text.rfind(type);
    return name == text.npos ? ""
                             : text.substr(name + type.size(), text.find_first_of(";]", name) - name - type.size());
}

constexpr int First = int(EventType::None), Room = 256;  // room for more event types than there are

template <int... Offsets>
EnumNames<EventType> NamesOfAll(std::integer_sequence<int, Offsets...>) {
    static const std::string names[] = {std::string(Name<EventType(First + Offsets)>())...};
    EnumNames<EventType> known;
    for (int i = 0; i < Room; ++i)
        if (!names[i].empty()) known.emplace_back(names[i].c_str(), EventType(First + i));
    return known;
}

}  // namespace

EnumNames<EventType> Names(EventType) {
    return NamesOfAll(std::make_integer_sequence<int, Room>());
}
