#pragma once
#include <vector>

#include "engine/core/ordered_map.h"
#include "roads/building/road_builder_flag_service.h"
#include "roads/tiles/side.h"

/// The road that is being laid: a row of new tiles that goes on from an older one. New tiles lie on the grid and in the
/// graph, but in no save, and the trees and rocks under them are only hidden.
class RoadBuilderService {
public:
    using Cost = OrderedMap<int, int>;  // amounts by sid
    enum class Payer { Tool, Shop };

    Ref<UnitBase> MouseDownedInfrastructureUnit;  // the tile under the finger, if a drag may begin there
    RoadBuilderFlagService Flags;

    /// Chooses the kind of road to lay. Throws for a sid below 1.
    void SetSid(int value);
    int Sid() const { return _sid; }
    int RoadToAddCount() const { return int(_roadsToAdd.size()); }
    /// True once the player has held a tile from which the new road goes on.
    bool IsBegun() const { return bool(_activeInfrastructureUnit); }
    /// The price of the new tiles, and in bucks that of clearing what stands in their way.
    Cost GetCostForRoads() const;

    /// True when a road can go on from `tile`: beside it there is room, or only trees and rocks that can be cleared.
    static bool CanGoOnFrom(const UnitBase& tile);

    // ---- the drag
    /// Takes the tile under the finger if a drag may begin there: on any tile while no new one is laid, later only at
    /// the new road's end.
    void SetUpClickedUnit(Object* mouseDownedObject);
    /// Called when the finger has stayed on a tile: the road begins there, or goes on from there.
    void StartRoadCanBeStart();
    /// Lays a tile towards the finger, or takes one back, in each frame of a drag.
    void CheckDragSides(Vec2 fingerInWorld);
    /// Whether the new road's end is still under the finger. The end stays behind where no tile can follow.
    bool Reaches(Vec2 fingerInWorld) const;
    /// Takes back all new tiles but the first `count`.
    void TakeBackTo(int count);
    /// Lays a tile on the given side of the new road's end, or takes the last tile away if the road comes from there.
    void ChooseSide(Side side);

    // ---- its end
    /// Takes the payment for the new tiles, unless the shop has taken it already, and saves the tiles. When the player
    /// cannot pay, the bank opens, and the tiles wait.
    void BuildRoad(Payer payer);
    /// Takes back all new tiles, and brings back the trees and rocks under them.
    void DeleteRoadsToAdd();
    /// Called when the world is unloaded: removes the new tiles, and leaves everything else to the world.
    void Unload();

private:
    struct NewRoad {
        Ref<UnitBase> Tile;
        std::vector<Ref<UnitBase>> CleanUnits;  // the trees and rocks that are hidden for the tile
    };

    void SetActiveInfrastructureUnit(UnitBase* tile);
    void SpawnNewRoad(Int2 position, const std::vector<UnitBase*>& resources);
    /// Takes the new road's last tile back if the tile before it lies at `position`, and answers whether it did.
    bool TrySwitchToRoadFromSide(Int2 position);
    void TakeLastRoadBack();
    std::vector<Ref<UnitBase>> CleanUnits() const;
    bool Pay(int roadSid) const;
    /// Tells the player and the shop what the new road costs.
    void ShowCost() const;
    void Disable();

    int _sid = 0;
    std::vector<NewRoad> _roadsToAdd;
    Ref<UnitBase> _startInfrastructureUnit;
    Ref<UnitBase> _activeInfrastructureUnit;  // the new road's end
    Side _currentSide = Side::None;           // the side that was tried last from that end
};
