#pragma once
#include <string>

#include "gamedata/units/facility_kinds.h"

/// The sentence in which the shop and the building's window tell what a building brings; empty where they show an
/// amount or a list of goods instead.
std::string PromiseOf(int sid);

/// The two sentences that say what a booker's house (a building that pays a limited number of times) brings: its
/// payments, and its use when they are over.
struct BookerPromise {
    explicit BookerPromise(const BookerHouseAdminItem& house);
    std::string Payments;    // "20 bucks every day, for 3 days"
    std::string Afterwards;  // "After 3 days it stays on, and keeps your town happy"
};
