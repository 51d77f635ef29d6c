#pragma once
#include <string_view>

#include "units/unit_base.h"

enum class UnitBubble { None, Common, MissionHouse, OrderHouse, Port };
enum class UnitLook { Sprite, Animator, Road, Bridge, Prefab, Territory };

/// What a unit adds to the city: room in the stock, happiness or workers.
enum class UnitCapacity { None, Volume, Happiness, Workers };

/// What a player who visits a friend's city can do with a unit there.
enum class GuestRule {
    Helped,   // a visitor may help there
    Tapped,   // a visitor may tap it, but not help
    Unmoved,  // a visitor cannot do anything with it
};

/// The state in which a newly placed unit begins.
enum class UnitStart {
    Built,
    Site,    // a building site, unless the first level takes no time
    Level1,  // a unit without levels, which counts as level 1
};

/// A family of units, such as dwellings, fields or road tiles, with all that sets it apart.
struct UnitKind {
    /// The parts that a unit may have besides its picture and its place on the grid.
    enum Part : unsigned {
        Particles = 1,  // shown when an upgrade is done
        Outline = 2,    // lights up when something points at it
        Animation = 4,
        CellStand = 8,     // coloured cells under the unit while it is placed
        CircleStand = 16,  // a circle under a resource that is collected
        Culture = 32,      // a crop
        Timer = 64,
        Audio = 128
    };

    UnitClass Class;
    std::string_view Name;                       // by which a raw type names its family, see `TypeMatchService`
    const UnitAdminItem* (*AdminData)(int sid);  // null for families without design data
    UnitLook Look;
    unsigned Parts;
    UnitBubble Bubble;
    ActivityType Crafting, Upgrade;
    UnitActionType Action;
    GuestRule Guest;
    UnitStart Start;
    UnitCapacity Capacity = UnitCapacity::None;
    int (*CapacityAmount)(const UnitBase& unit, bool isNeedDelta) = nullptr;

    bool Has(Part part) const { return Parts & part; }

    static const UnitKind& Of(UnitClass family);
    /// The family of a kind of unit; null for a sid that is no unit, or whose type in the design data has no family.
    static const UnitKind* OfSid(int sid);
    /// The design data of a kind of unit; null when it has none, or `OfSid` finds no family.
    static const UnitAdminItem* AdminDataOf(int sid);
    static const UnitKind* ByName(std::string_view name);
};
