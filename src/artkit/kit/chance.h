#pragma once

// Chance for drawings: the same seed gives the same numbers on every machine.

#include <cstdint>

namespace artkit {

class Chance {
public:
    explicit Chance(std::uint64_t seed) : _state(seed * 0x9e3779b97f4a7c15 + 1) {}
    double Share() {  // from 0 up to 1, without 1
        std::uint64_t z = (_state += 0x9e3779b97f4a7c15);
        z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9;
        z = (z ^ (z >> 27)) * 0x94d049bb133111eb;
        return double((z ^ (z >> 31)) >> 11) * 0x1.0p-53;
    }
    double Between(double low, double high) { return low + (high - low) * Share(); }
    int Below(int count) { return int(Share() * count); }

private:
    std::uint64_t _state;
};

}  // namespace artkit
