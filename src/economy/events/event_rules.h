#pragma once
#include <cstdint>
#include <span>

#include "gamedata/pairs.h"

/// The kinds of events that the rules for goals tell apart.
enum class EventKind : std::uint8_t {
    Plain,
    Simple,
    VisitLand,
    Target,
    ReadyHut,
    StockAdd,
    StockRemove,
    ResourceCollection,
    ReadyCraft,
    Recipe,
    CompleteCraft,
    Quest,
    Offer,
    ReadyAnnex,
    Wish,
    Social
};

/// What the rules for goals need to know of an event.
struct EventFacts {
    EventKind Kind = EventKind::Plain;
    int Target = 0;   // a sid
    int Formula = 0;  // a recipe
    int Id = 0;       // of a quest, an offer, an annex or a wish
    int Amount = 1;
    int Level = 0;
    int UnitSid = 0, UnitLevel = 0;            // the building where it happened
    std::span<const ScriptableIntInt> Outs{};  // several targets with their amounts
};
