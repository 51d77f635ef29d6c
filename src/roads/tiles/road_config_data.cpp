/*
 * Describes the links of a road tile and turns them into its look. The text form, the parser and
 * the picture names all walk through AllSides, so its order is part of each format and must stay
 * the same for all three.
 */
#include "roads/tiles/road_config_data.h"

#include <algorithm>

int RoadChararacteristic::ConnectionCount() const {
    return int(std::ranges::count(Links.Values, ConnectionType::Connected));
}

// With exactly two links, Up and Down are either both linked or both not, which leaves Left and
// Right. A corner such as Up and Right has only one of them and fails.
bool RoadChararacteristic::IsStraight() const {
    return ConnectionCount() == 2 && IsLinked(Side::Up) == IsLinked(Side::Down);
}

std::string RoadChararacteristic::GetRoadCharacteristicId() const {
    std::string id;
    for (const Side side : AllSides) id += IsLinked(side) ? '1' : '0';
    return id;
}

// Only '1' makes a link. Characters past the fourth are ignored, and a short text leaves the
// remaining sides unlinked.
RoadChararacteristic RoadChararacteristic::GetRoadChararacteristicFromId(std::string_view id) {
    RoadChararacteristic links;
    for (std::size_t i = 0; i < std::min(id.size(), std::size(AllSides)); ++i)
        if (id[i] == '1') links.Links[AllSides[i]] = ConnectionType::Connected;
    return links;
}

// Any kind other than the two tar roads gets the "dirt_" prefix. WithoutCross with links Left,
// Right and Down gives "tar_lrd".
std::optional<RoadConfigData> RoadConfigData::Find(RoadType kind, const RoadChararacteristic& links, Side crossWalk) {
    if (links.ConnectionCount() == 0) return std::nullopt;
    if (crossWalk != Side::None && !(links.IsStraight() && links.IsLinked(crossWalk))) return std::nullopt;

    // The road pictures in "pictures/roads_(IM)" have names such as "tar_ur" or "road_ud_zebra_d".
    std::string picture = kind == RoadType::WithCross ? "road_" : kind == RoadType::WithoutCross ? "tar_" : "dirt_";
    for (const Side side : AllSides)
        if (links.IsLinked(side)) picture += FactsOf(side).Letter;
    if (crossWalk != Side::None) picture.append("_zebra_") += FactsOf(crossWalk).Letter;
    return RoadConfigData{links, crossWalk, std::move(picture)};
}
