#pragma once
#include <memory>
#include <string>

#include "engine/core/random.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"
#include "roads/graph/road_graph.h"

class CarsCitizenMoveSystem;
class CarsPathSystem;
class CarsRotateSystem;
class CarsSpawnSystem;
class CitizenAdSystem;
class CitizenPathSystem;
class CitizenRotateSystem;
class CitizenSpawnSystem;
class CitizenWishesSystem;

/// Keeps the road graph of the current world and the systems that send cars and citizens along it, which lie in
/// `roads/traffic/` and `roads/wishes/`. No traffic is saved: every load makes it anew.
class CarsCitizenMoveManager final : public Representative<CarsCitizenMoveManager>, public IManager {
public:
    CarsCitizenMoveManager();
    ~CarsCitizenMoveManager() override;

    // ---- the graph
    static RoadGraph& Graph() { return Instance()->_graph; }
    static const RoadLines& Lines() { return Graph().Lines(); }
    /// Makes the road graph, and sends out cars and citizens, once all road tiles of a new world stand and are linked.
    static void CreateGraph();
    /// Removes the road graph with all cars and citizens, before the world's road tiles are removed.
    static void ClearRoads();
    static void RefreshLines(RoadReplace& laid);
    static void DeleteReplace(RoadReplace& deleted);
    /// Links the world's entry road to the bridge again, after an upgrade of the bridge or a change of its road tile.
    static void SetBridgeRoad();

    // ---- the systems; they last as long as the manager
    static CarsSpawnSystem& CarSpawnSystem();
    static ::CarsPathSystem& CarsPathSystem();
    static CarsRotateSystem& RotateSystem();
    static CitizenSpawnSystem& CitizenSpawnedSystem();
    static ::CitizenPathSystem& CitizenPathSystem();
    static ::CitizenRotateSystem& CitizenRotateSystem();
    static ::CarsCitizenMoveSystem& CarsCitizenMoveSystem();
    static CitizenWishesSystem& CitizenWishSystem();
    static ::CitizenAdSystem& CitizenAdSystem();
    /// The traffic's own random numbers: it draws so many that all other random events would change if it shared
    /// theirs.
    static RandomSource& Chance() { return Instance()->_chance; }

    // ---- pausing and hiding
    /// The factor for all movements of the traffic: 1, or 0 while the traffic is paused.
    static float DeltaTime() { return Instance()->_deltaTime; }
    static bool IsHidden() { return Instance()->_stopMove; }
    /// Pauses the traffic while the player places a building or edits the city.
    static void SetZoneView(bool isShowZone) { isShowZone ? PauseAll() : PlayAll(); }
    static void PauseAll();
    static void PlayAll();
    /// Stops and hides all cars and citizens for the edit mode. `PlayCarCitizens` shows them again, and finds a new
    /// road for those whose road was deleted.
    static void StopMoveAndHideCarCitizens();
    static void PlayCarCitizens();

    // ---- single cars and walkers
    /// Takes a car out of its queue or the bend that it drives round, and puts it onto any free stretch of road.
    static void ReattachCar(CarEntity& car);
    static void ReattachCitizen(CitizenEntityBase& citizen);
    /// Makes a car of the kind `name` on the road `line`, to drive towards that road's end `movePoint`. Null for a kind
    /// without animation clips.
    static CarEntity* TrySpawnCar(const std::string& name, RoadCarsLine& line, const GraphNode& movePoint,
                                  Vec2 spawnPoint, bool autoSetPosition);
    /// Plays the clip for what the car does, and answers how many seconds that lasts.
    static float PlayAnimation(CarEntity& car, float speed);
    static void PlayAnimation(CitizenEntityBase& entity, float speed, Side setSide = Side::None);

    static void Step();

    Routine Load(GameState state) override;
    void Unload(GameState) override;

private:
    struct Systems;

    static Routine Run();
    static void Set(float deltaTime, bool stopMove);
    static void PlaceThoseWithoutLine();

    RoadGraph _graph;
    std::unique_ptr<Systems> _systems;
    RandomSource _chance;
    RoutineHost _running;
    float _deltaTime = 1;
    bool _stopMove = false, _isGraphEdited = false;
};
