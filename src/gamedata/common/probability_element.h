#pragma once
#include "gamedata/names.h"

/// A material in a random reward: the player gets `Try` chances of `Probability` percent to win `Count` of it.
struct ProbabilityElement {
    int Probability = 0, Count = 0, Try = 0, Sid = 0;

    static void Describe(auto& f) {
        using E = ProbabilityElement;
        f("Probability", &E::Probability);
        f("Count", &E::Count);
        f("Try", &E::Try);
        f("Item", &E::Sid, NamesThing);
    }
};
