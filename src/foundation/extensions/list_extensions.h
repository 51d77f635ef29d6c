#pragma once
#include <algorithm>
#include <bit>
#include <stdexcept>
#include <vector>

#include "engine/core/clock.h"
#include "engine/core/random.h"

/// What the standard library lacks for lists: mostly random choices.
namespace ListExtensions {

template <class T>
T PopLast(std::vector<T>& list) {
    if (list.empty()) throw std::out_of_range("List needs at least one entry to call PopLast()");
    T last = std::move(list.back());
    list.pop_back();
    return last;
}

/// Picks a random element. A list of one element uses up no random number.
template <class T>
const T& Random(const std::vector<T>& list) {
    if (list.empty()) throw std::out_of_range("List needs at least one entry to call Random()");
    return list.size() == 1 ? list[0] : list[std::size_t(::Random::Get().Int(0, int(list.size())))];
}

template <class T>
T RandomOrDefault(const std::vector<T>& list) {
    return list.empty() ? T{} : Random(list);
}

/// Returns the list in random order. Leaves the game's random source alone, and uses one seeded by the clock.
template <class T>
std::vector<T> RandomShuffle(std::vector<T> list) {
    RandomSource source(std::bit_cast<std::uint64_t>(Clock::Get().UnixTime()));
    for (std::size_t left = list.size(); left > 1; --left)
        std::swap(list[left - 1], list[std::size_t(source.Int(0, int(left)))]);
    return list;
}

}  // namespace ListExtensions
