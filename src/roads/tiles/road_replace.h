#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/ref.h"
#include "roads/tiles/road_config_data.h"
#include "units/unit_replace.h"

class SpriteRenderer;

/// What is special about a tile; bits.
enum class SpecificType : unsigned { None = 1, CarBridge = 2, CitizenCrossesReturn = 4 };

/// A road tile on the grid. It links itself to the tiles that touch it, and takes the look that fits. Nothing of that
/// is saved: it follows from the cells.
class RoadReplace final : public BaseReplaceComponent, public Watched {
public:
    static constexpr int TileSize = 6;
    /// The order in which neighbours are listed and roads are followed.
    static constexpr Side NeighborOrder[] = {Side::Down, Side::Right, Side::Left, Side::Up};

    explicit RoadReplace(UnitBase& unit);
    /// Null for no unit, and for what is no road.
    static RoadReplace* Of(const UnitBase* unit);
    /// The tile on that cell, or null.
    static RoadReplace* GetNearbyRoadReplace(Int2 cell);
    /// The cell just outside a tile at `position`.
    static Int2 GetSidePosition(Int2 position, Side side);

    UnitBase& Unit() const { return _unit; }
    Int2 Position() const;  // its lowest cell
    RoadType CurrentRoadType() const;
    const RoadConfigData& CurrentRoadConfigData() const { return _currentRoadConfigData; }
    const RoadChararacteristic& Links() const { return _currentRoadConfigData.RoadCharacteristic; }
    std::string CurrentRoadConfigDataId() const { return Links().GetRoadCharacteristicId(); }
    bool IsCrossWalk() const { return _currentRoadConfigData.IsCrossWalk(); }
    Side CrossWalkConnectionSide() const { return _currentRoadConfigData.CrossWalkConnection; }
    bool HasDirtyConnection(Side side) const { return bool(_dirtyConnection[side]); }

    void AddSpecificType(SpecificType flag) { _replaceType |= unsigned(flag); }
    bool IsReplaceType(SpecificType flags) const { return (_replaceType & unsigned(flags)) == unsigned(flags); }
    /// The world's entry road stays, and so does what its record protects.
    bool IsCanBeDeleted() const;

    /// Cars and citizens move on it; workers do not.
    MoveRules GetRules() const override { return {true, true, false, true}; }
    /// One of its cells that allows this, at random; its lowest when none does.
    Vec2 GetMoveTargetByMovementRule(MoveRule rule) const;

    // ---- its neighbours
    Int2 GetSidePosition(Side side) const { return GetSidePosition(Position(), side); }
    RoadReplace* GetNeighbor(Side side) const { return GetNearbyRoadReplace(GetSidePosition(side)); }
    std::vector<RoadReplace*> GetNeighborsRoad() const;
    int NeighborCount() const;

    // ---- its look
    /// Joins the tiles that touch it. That takes a crosswalk away: `CheckForIntersection` follows.
    void CheckNeighbors();
    /// A straight piece beside a junction is a crosswalk.
    void CheckForIntersection();
    void TryChangeToCrosswalk(Side side);
    /// Shows an edge of earth where tar meets a dirt road.
    void CheckForDirtyConnection();
    void DeletedDirtyConnections();
    /// Makes it the entry road, which goes on beyond the map on that side.
    void ConnectToBridge(Side side);
    /// Takes its kind's look for these links and this crosswalk, if there is one.
    void Refresh(const RoadConfigData& config);

    /// After a neighbour was deleted.
    void UpdateState();
    /// A tile that is left alone goes too. Answers whether it went.
    bool CheckAndDelete();

    bool IsNeedRefresh = false;  // it took a look since the graph saw it last

private:
    void ShowPicture();
    void ShowDirtyConnection(Side side);
    void HideDirtyConnection(Side side);

    RoadConfigData _currentRoadConfigData;
    SideMap<Ref<SpriteRenderer>> _dirtyConnection;
    unsigned _replaceType = 0;
};
