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
    /// Up and Down, or Left and Right, and nothing else.
    bool IsStraight() const;
    /// A digit each for Up, Left, Right and Down: "1001" runs straight from Up to Down.
    std::string GetRoadCharacteristicId() const;
    static RoadChararacteristic GetRoadChararacteristicFromId(std::string_view id);

    friend bool operator==(const RoadChararacteristic&, const RoadChararacteristic&) = default;
};

/// The look of a road tile: one that a tile has, or one of those that it can choose from.
struct RoadConfigData {
    RoadChararacteristic RoadCharacteristic{};
    Side CrossWalkConnection = Side::None;  // where its stripes lie, towards a junction
    std::string RoadSprite{};

    bool IsCrossWalk() const { return CrossWalkConnection != Side::None; }

    /// Each kind has a look for all links but none, and a crosswalk at either end of its straight pieces.
    static std::optional<RoadConfigData> Find(RoadType kind, const RoadChararacteristic& links,
                                              Side crossWalk = Side::None);
};
