#pragma once
#include <string>

#include "gamedata/units/facility_kinds.h"

/// What a booker's house brings, in the words that every window tells it with.
struct BookerPromise {
    explicit BookerPromise(const BookerHouseAdminItem& house);
    std::string Payments;    // "20 bucks every day, for 3 days"
    std::string Afterwards;  // "After 3 days it stays on, and keeps your town happy"
};
