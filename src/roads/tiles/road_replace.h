#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "roads/tiles/road_config_data.h"
#include "units/unit_replace.h"

class SpriteRenderer;

/// What is special about a road tile, as bits.
enum class SpecificType : unsigned { None = 1, CarBridge = 2, CitizenCrossesReturn = 4 };

/// A road tile on the grid. It links itself to the tiles that touch it, and takes the look that fits. Links and look
/// are not saved, as they follow from the cells.
class RoadReplace final : public BaseReplaceComponent, public Watched {
public:
    static constexpr int TileSize = 6;
    /// The order of the sides in which a tile's neighbours are listed and roads are followed.
    static constexpr Side NeighborOrder[] = {Side::Down, Side::Right, Side::Left, Side::Up};

    explicit RoadReplace(UnitBase& unit);
    /// The road tile of a unit; null for no unit, and for one that is no road.
    static RoadReplace* Of(const UnitBase* unit);
    /// The road tile on a cell, or null.
    static RoadReplace* GetNearbyRoadReplace(Int2 cell);
    /// The cell just outside a tile at `position`, on the given side.
    static Int2 GetSidePosition(Int2 position, Side side);

    UnitBase& Unit() const { return _unit; }
    Int2 Position() const;  // the tile's lowest cell
    RoadType CurrentRoadType() const;
    const RoadConfigData& CurrentRoadConfigData() const { return _currentRoadConfigData; }
    const RoadChararacteristic& Links() const { return _currentRoadConfigData.RoadCharacteristic; }
    std::string CurrentRoadConfigDataId() const { return Links().GetRoadCharacteristicId(); }
    bool IsCrossWalk() const { return _currentRoadConfigData.IsCrossWalk(); }
    Side CrossWalkConnectionSide() const { return _currentRoadConfigData.CrossWalkConnection; }
    bool HasDirtyConnection(Side side) const { return bool(_dirtyConnection[side]); }

    void AddSpecificType(SpecificType flag) { _replaceType |= unsigned(flag); }
    bool IsReplaceType(SpecificType flags) const { return (_replaceType & unsigned(flags)) == unsigned(flags); }
    /// True when the player may delete the tile: not the world's entry road, nor a tile that its record protects.
    bool IsCanBeDeleted() const;

    /// Cars and citizens may move on roads; workers may not.
    MoveRules GetRules() const override { return {true, true, false, true}; }
    /// A random cell of the tile where `rule` allows movement; the lowest cell when there is none.
    Vec2 GetMoveTargetByMovementRule(MoveRule rule) const;

    // ---- its neighbours
    Int2 GetSidePosition(Side side) const { return GetSidePosition(Position(), side); }
    RoadReplace* GetNeighbor(Side side) const { return GetNearbyRoadReplace(GetSidePosition(side)); }
    std::vector<RoadReplace*> GetNeighborsRoad() const;
    int NeighborCount() const;

    // ---- its look
    /// Links the tile to the road tiles that touch it. A crosswalk on the tile is lost, so `CheckForIntersection` has
    /// to follow.
    void CheckNeighbors();
    /// Makes a straight piece of road beside a junction a crosswalk.
    void CheckForIntersection();
    void TryChangeToCrosswalk(Side side);
    /// Shows an edge of earth where asphalt meets a dirt road.
    void CheckForDirtyConnection();
    void DeletedDirtyConnections();
    /// Makes the tile the world's entry road, which goes on beyond the map on the given side.
    void ConnectToBridge(Side side);
    /// Shows the picture that this kind of road has for the links and the crosswalk in `config`, if there is one.
    void Refresh(const RoadConfigData& config);

    /// Updates the tile's links and look after a neighbour was deleted.
    void UpdateState();
    /// Deletes the tile if no other road tile touches it, and answers whether it did.
    bool CheckAndDelete();

    bool IsNeedRefresh = false;  // true when the look has changed since the graph saw the tile last

private:
    void ShowPicture();
    void ShowDirtyConnection(Side side);
    void HideDirtyConnection(Side side);

    RoadConfigData _currentRoadConfigData;
    SideMap<Ref<SpriteRenderer>> _dirtyConnection;
    unsigned _replaceType = 0;
};
