#pragma once
#include "gamedata/names.h"

/// A material that the reward dice may give: `Try` times `Count` of it, each with this chance in percent.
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
