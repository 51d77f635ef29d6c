#pragma once
#include <string_view>

#include "units/unit_base.h"

enum class UnitBubble { None, Common, MissionHouse, OrderHouse, Port };
enum class UnitLook { Sprite, Animator, Road, Bridge, Prefab, Territory };

/// What it makes possible in the city.
enum class UnitCapacity { None, Volume, Happiness, Workers };

/// How a unit takes a visitor from a friend's world.
enum class GuestRule {
    Helped,   // a visitor may help there
    Tapped,   // it answers a tap, and that is all
    Unmoved,  // a visitor cannot do anything with it
};

/// How a unit begins.
enum class UnitStart {
    Built,
    Site,    // unless its first level takes no time
    Level1,  // it has no levels, and counts as one
};

/// A family of units: the one place that tells them apart.
struct UnitKind {
    /// What a unit has besides its picture and its place on the grid.
    enum Part : unsigned {
        Particles = 1,  // when an upgrade is done
        Outline = 2,    // lights up when something points at it
        Animation = 4,
        CellStand = 8,     // the ground under it while it is placed
        CircleStand = 16,  // and round under what is collected
        Culture = 32,      // a crop
        Timer = 64,
        Audio = 128
    };

    UnitClass Class;
    std::string_view Name;                       // as raw types lead to it, see `TypeMatchService`
    const UnitAdminItem* (*AdminData)(int sid);  // null for those that designers don't describe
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
    /// Null for a sid that is no unit, and for those whose family has no buildings.
    static const UnitKind* OfSid(int sid);
    /// Null for these too, and for a kind that designers don't describe.
    static const UnitAdminItem* AdminDataOf(int sid);
    static const UnitKind* ByName(std::string_view name);
};
