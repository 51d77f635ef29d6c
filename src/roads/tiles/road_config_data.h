#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "roads/tiles/side.h"

/// The kinds of roads, by their sids.
enum class RoadType { None = 0, WithoutCross = 559, WithCross = 560, Dirty = 597 };

enum class ConnectionType { Empty, Connected };

/// The sides on which the road goes on from a tile.
struct RoadChararacteristic {
    SideMap<ConnectionType> Links;

    bool IsLinked(Side side) const { return Links[side] == ConnectionType::Connected; }
    int ConnectionCount() const;
    /// True when the road runs through the tile from Up to Down, or from Left to Right, and has no other links.
    bool IsStraight() const;
    /// The links to neighbouring road tiles as text, with a digit each for Up, Left, Right and Down: "1001" runs
    /// straight from Up to Down.
    std::string GetRoadCharacteristicId() const;
    static RoadChararacteristic GetRoadChararacteristicFromId(std::string_view id);

    friend bool operator==(const RoadChararacteristic&, const RoadChararacteristic&) = default;
};

/// One of the looks of road tiles: its picture, and the links to neighbours and the crosswalk that it shows.
struct RoadConfigData {
    RoadChararacteristic RoadCharacteristic{};
    Side CrossWalkConnection = Side::None;  // the end of the tile where the stripes lie, towards a junction
    std::string RoadSprite{};

    bool IsCrossWalk() const { return CrossWalkConnection != Side::None; }

    /// Finds the look of a road tile with these links to its neighbours. No value for a tile without links, nor for a
    /// crosswalk that is not at a linked end of a straight piece.
    static std::optional<RoadConfigData> Find(RoadType kind, const RoadChararacteristic& links,
                                              Side crossWalk = Side::None);
};
