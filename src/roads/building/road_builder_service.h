#pragma once
#include <vector>

#include "engine/core/ordered_map.h"
#include "roads/building/road_builder_flag_service.h"
#include "roads/tiles/side.h"

/// The road that is being laid: a row of tiles from one that stood there before. They lie on the grid and in the graph,
/// but in no save, and the trees and rocks under them are only hidden.
class RoadBuilderService {
public:
    using Cost = OrderedMap<int, int>;  // amounts by sid
    enum class Payer { Tool, Shop };

    Ref<UnitBase> MouseDownedInfrastructureUnit;  // the tile under the finger, if a drag may begin there
    RoadBuilderFlagService Flags;

    /// Throws for a sid below 1.
    void SetSid(int value);
    int Sid() const { return _sid; }
    int RoadToAddCount() const { return int(_roadsToAdd.size()); }
    /// A tile has been held, and the road goes on from there.
    bool IsBegun() const { return bool(_activeInfrastructureUnit); }
    /// Of the tiles, and in bucks of clearing what stands in their way.
    Cost GetCostForRoads() const;

    /// Whether there is room for a tile beside this one, or trees and rocks that can be cleared.
    static bool CanGoOnFrom(const UnitBase& tile);

    // ---- the drag
    /// It may begin on any tile while none is laid, and later only at the new road's end.
    void SetUpClickedUnit(Object* mouseDownedObject);
    /// The finger has stayed on its tile.
    void StartRoadCanBeStart();
    /// In each frame.
    void CheckDragSides(Vec2 fingerInWorld);
    /// Whether the road's end is still under the finger. It stays behind where no tile can follow.
    bool Reaches(Vec2 fingerInWorld) const;
    /// Takes all but the first tiles back.
    void TakeBackTo(int count);
    /// Lays a tile on that side of the road's end; back along the road it takes the last one away.
    void ChooseSide(Side side);

    // ---- its end
    /// Pays, unless the shop does, and saves the tiles. When something is missing the bank opens, and they stay.
    void BuildRoad(Payer payer);
    /// Everything is as it was before.
    void DeleteRoadsToAdd();
    /// With their world the tiles just go.
    void Unload();

private:
    struct NewRoad {
        Ref<UnitBase> Tile;
        std::vector<Ref<UnitBase>> CleanUnits;  // the resources that are hidden for it
    };

    void SetActiveInfrastructureUnit(UnitBase* tile);
    void SpawnNewRoad(Int2 position, const std::vector<UnitBase*>& resources);
    /// Answers whether that is where the new road comes from.
    bool TrySwitchToRoadFromSide(Int2 position);
    void TakeLastRoadBack();
    std::vector<Ref<UnitBase>> CleanUnits() const;
    bool Pay(int roadSid) const;
    /// To the player, and to the shop.
    void ShowCost() const;
    void Disable();

    int _sid = 0;
    std::vector<NewRoad> _roadsToAdd;
    Ref<UnitBase> _startInfrastructureUnit;
    Ref<UnitBase> _activeInfrastructureUnit;  // the road's end
    Side _currentSide = Side::None;           // that was tried last from there
};
