#pragma once
#include <cstdint>

#include "engine/core/current.h"

/// A source of random numbers. The same seed gives the same numbers in the same order on every machine.
class RandomSource {
public:
    explicit RandomSource(std::uint64_t seed = 1) : _state(seed) {}

    /// A random whole number from `from` up to, but not including, `to`; `from` when there is no number between them.
    int Int(int from, int to) {
        return to <= from ? from : from + int(Next() % std::uint64_t(std::int64_t(to) - from));
    }
    /// A random number between two others, both included.
    float Float(float from, float to) { return from + (to - from) * float(Next() >> 40) / float((1 << 24) - 1); }

    std::uint64_t Next() {  // splitmix64
        std::uint64_t z = (_state += 0x9e3779b97f4a7c15u);
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9u;
        z = (z ^ (z >> 27)) * 0x94d049bb133111ebu;
        return z ^ (z >> 31);
    }

private:
    std::uint64_t _state;
};

/// The random numbers that the whole game shares. Code that must not disturb their order, such as effects, makes a
/// `RandomSource` of its own.
class Random : public RandomSource, public Current<Random> {
public:
    using RandomSource::RandomSource;
};
